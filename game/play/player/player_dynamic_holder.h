// The physics body that the postman stands on. Carries his figure, moves it from stage to stage, detects
// falls, and revives him.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/terrain/stamp_shape.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_loadout.h"

namespace quill {

class Body;
class TrajectoryDisplay;

class PlayerDynamicHolder final : public Component, public Singleton<PlayerDynamicHolder> {
 public:
  static void Describe(Type<PlayerDynamicHolder>& type);

  Ref<PlayerController> ActivePlayer;
  // Static shortcuts, null if there is no holder.
  static PlayerController* Player() { return Instance() ? Instance()->ActivePlayer.Get() : nullptr; }
  static PlayerController* LivingPlayer() { return Player() && !Player()->isDead ? Player() : nullptr; }

  Ref<TrajectoryDisplay> trajectory;
  int currentPosition = 0;  // index of the current stage

  bool hasDied = false;           // the postman has fallen or toppled over
  bool respawnInitiated = false;  // true from `RespawnPlayer` until the new figure appears
  bool hasRespawned = false;      // the postman was revived in this level

  void JumpToNextIsland();
  void ChangePosition();
  void RespawnPlayer(bool halfHp);
  bool CanShowRevivePanel() const;
  void KillPlayer();

  void FreezeRotation();
  void UnfreezeRotation();
  Vec2 DisableCollider();  // call when the postman dies; returns his last velocity

  void AnimateHpChange(int amount);
  void AnimateGoldChange(int amount);
  void AnimateBasicAmmoChange(int amount);
  void ShowNoAmmoSpeech(const Weapon& weapon);
  void HideSpeechInstantly();

  void OnStart() override;
  void OnFrame() override;

 private:
  void GoToPosition(int position);
  void StartShowingManaChanges();
  void AnimateManaChange(int mana);
  SceneObject* ShowFloatingNumber(const TemplateName& kind, int change) const;
  void DeactivateDestroyer();
  void HealGround(double angle);
  void SpawnPlayer();
  void ImpactSound();
  void ResetDeath() { hasDied = false; }
  void ShowSpeech();
  void HideSpeech();

  TemplateName playerPrefab, skyRays, dissolver, heart;
  StampShape shape;  // stamp that restores the ground where the postman lands
  double size = 0;
  Ref<SceneObject> destroyer;  // clears obstacles where the postman lands
  double velocityLimit = 12;
  // Degrees. The postman has toppled over when the angle lies in between.
  double minLevelLimit = 45, maxLevelLimit = 315;
  Ref<SceneObject> noAmmoSpeechBox;
  Ref<SceneObject> projectileImage;

  Ref<SceneObject> floatingHpChange;  // the last health change shown above the postman's head
  int hpChange = 0;                   // value shown by `floatingHpChange`
  double lastHpChangeTime = 0;        // game time
  int shownMana = 0;                  // last mana shown by a counter

  Ref<Body> rb;
  Loadout kept;
  bool halfHp = false;
  bool speechVisible = false;
};

}  // namespace quill
