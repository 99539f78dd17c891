// The postman on the result's panel, dressed and armed as he left the level.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Animator;
struct Weapon;

class EndgameUIPlayer final : public Component {
 public:
  static void Describe(Type<EndgameUIPlayer>& type);

  void SetPlayerIdle();
  void SetPlayerVictory();

  void OnCreate() override;

 private:
  void SetWeapon();
  void ShowState(int pose);  // in the weapon's own manner
  void ResetVictory() { ShowState(0); }

  Ref<SceneObject> weaponHolder;
  Ref<Animator> anim;
  Weapon* weapon = nullptr;
};

}  // namespace quill
