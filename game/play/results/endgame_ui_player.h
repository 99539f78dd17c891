// The postman on the result panel, with the armor and weapon that he had in the level.
#pragma once

#include "game/play/player/player_controller.h"

namespace quill {

class EndgameUIPlayer final : public Component {
 public:
  static void Describe(Type<EndgameUIPlayer>& type);

  void SetPlayerVictory();

  void OnCreate() override;
  void OnEnable() override;

 private:
  void ShowEquippedArmor();
  void SetWeapon();
  void SetPlayerIdle();
  void FitBesidePanel();
  using State = PlayerController::State;
  void ShowPose(State pose);
  void ResetVictory() { ShowPose(State::idle); }

  Ref<SceneObject> weaponHolder;
  Ref<Animator> anim;
  Weapon* weapon = nullptr;
  Weapon* bought = nullptr;  // a weapon bought on the panel, which the postman then holds
  double distanceAside = 0;  // how far the postman has moved away from the panel
  Vec2 fullScale;
};

}  // namespace quill
