// Something light flies up and away, turning about its middle, until it has faded. It is a mere picture: it
// touches nobody.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class Tumble final : public Component {
 public:
  Event<Vec2> fades;  // where its middle is then

  // A thing of wood whose ground is gone: from now on it touches nothing, and in the end it bursts.
  static void BlowAway(SceneObject& thing);

  void OnStart() override;

 private:
  Routine Fly();
};

}  // namespace quill
