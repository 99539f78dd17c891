// A bolt of the thunderstorm between two objects that were made for it. It goes after a moment, or once they
// are too far apart or too close together, and takes them along.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"

namespace quill {

class LightningBoltController final : public Component {
 public:
  static void Describe(Type<LightningBoltController>& type);

  Event<> OnEnd;

  void Init(SceneObject& start, SceneObject& end);
  void AutoDestroy();

  void OnFrame() override;
  void OnDestroy() override { OnEnd.Raise(); }

 private:
  Ref<SceneObject> Origin, Target;
  double DelayToDestroy = 0.7;
};

}  // namespace quill
