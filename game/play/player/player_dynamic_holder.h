// The ground under the postman's feet: carries his figure, moves it from stage to stage, notices when he
// falls or topples, and brings him back to life.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/terrain/stamp_shape.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_loadout.h"

namespace quill {

class Body;
class TrajectoryDisplay;

class PlayerDynamicHolder final : public Component, public One<PlayerDynamicHolder> {
 public:
  static void Describe(Type<PlayerDynamicHolder>& type);

  Ref<PlayerController> ActivePlayer;
  // The same for those who don't know whether there is a holder.
  static PlayerController* Player() { return Instance() ? Instance()->ActivePlayer.Get() : nullptr; }
  static PlayerController* LivingPlayer() { return Player() && !Player()->isDead ? Player() : nullptr; }

  Ref<TrajectoryDisplay> trajectory;
  int currentPosition = 0;  // the stage at which he stands

  bool hasDied = false;           // by a fall
  bool respawnInitiated = false;  // he is coming back
  bool hasRespawned = false;      // in this level

  void JumpToNextIsland();
  void ChangePosition();
  void RespawnPlayer(bool halfHp);
  bool CanShowRevivePanel() const;
  void KillPlayer();

  void FreezeRotation();
  void UnfreezeRotation();
  Vec2 DisableCollider();  // at his death; tells how fast he was

  void AnimateHpChange(int amount);
  void AnimateGoldChange(int amount);
  void AnimateBasicAmmoChange(int amount);
  void ShowNoAmmoSpeech(const Weapon& weapon);
  void HideSpeechInstantly();

  void OnStart() override;
  void OnFrame() override;

 private:
  void GoToPosition(int position);
  void WatchMana();
  void AnimateManaChange(int mana);
  SceneObject* RaiseCounter(const TemplateName& kind, int change) const;  // above his head
  void DeactivateDestroyer();
  void HealGround(double angle);
  void SpawnPlayer();
  void ImpactSound();
  void ResetDeath() { hasDied = false; }
  void ShowSpeech();
  void HideSpeech();

  TemplateName playerPrefab, skyRays, dissolver, heart;
  StampShape shape;  // of the ground that is mended where he lands
  double size = 0;
  Ref<SceneObject> destroyer;  // clears the next stand
  double velocityLimit = 12;
  double minLevelLimit = 45, maxLevelLimit = 315;  // degrees between which he falls over
  Ref<SceneObject> noAmmoSpeechBox;
  Ref<SceneObject> projectileImage;

  Ref<SceneObject> hpCounter;  // the last number that rose above his head
  int hpChange = 0;            // that it shows
  double lastHpChange = 0;     // game time
  int shownMana = 0;           // that his counters have told of

  Ref<Body> rb;
  Loadout kept;
  bool halfHp = false;
  bool speechVisible = false;
};

}  // namespace quill
