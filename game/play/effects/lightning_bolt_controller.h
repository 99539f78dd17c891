// A lightning bolt between two objects that were created for it. After a moment, or if they are too far apart
// or too close together, it destroys itself and both objects.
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
