// The next shot, seen in its launcher: gone when it is fired, and back a moment later if there is one.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class PlayerWeapon;

class LoadedShot final : public Component {
 public:
  static void Describe(Type<LoadedShot>& type);

  int shot = 0;  // of the volley
  // Of the launcher's figure, whose clips move it: it only has to go after the last shot.
  Ref<SceneObject> part;

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void Leave(int number);

  Ref<PlayerWeapon> weapon;
  Vec2 fullSize;
  double readyAt = 0;  // game time
  bool isGone = false;
};

}  // namespace quill
