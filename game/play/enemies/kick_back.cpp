#include "game/play/enemies/kick_back.h"

#include "engine/object/scene_object.h"
#include "engine/tween/tween.h"

namespace quill {

void KickBack(SceneObject& gun, double distance, double backTime, double forthTime) {
  const double rest = gun.LocalPosition().x;
  Tween::MoveLocalX(gun, rest + distance, backTime).With(Ease::InOutSine).Then([&gun, rest, forthTime] {
    Tween::MoveLocalX(gun, rest, forthTime).With(Ease::InOutSine);
  });
}

}  // namespace quill
