// The postman: getting ready, health, death and revival. Aiming, weapons, movement and limbs are separate
// components on the same object.
#pragma once

#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "game/play/level/postman.h"

namespace quill {

class Animator;
class Collider;
class PlayerAim;
class PlayerBody;
class PlayerDynamicHolder;
class PlayerLoadout;
class PlayerMoves;
struct Loadout;
struct Pet;
struct Weapon;

class PlayerController final : public Postman {
 public:
  static void Describe(Type<PlayerController>& type);

  // The animator uses these values as numbers. For a weapon held at the hip, poses are offset by
  // `minigunIdle`, and entry states have values of their own.
  enum class EntryState { walk, run, jump, revive, jumpMinigun, reviveMinigun };
  enum class State { idle, victory1, victory2, victory3, exit1, exit2, exit3, minigunIdle };

  static int PoseNumber(const Weapon* weapon, State pose);  // for the animator
  // Seconds that he celebrates. The clips `victory-1` to `victory-3` in player.json last as long.
  static constexpr double VictoryTime(State pose) { return pose == State::victory1 ? 3.4 : 1.65; }

  Ref<PlayerAim> aim;
  Ref<PlayerLoadout> loadout;
  Ref<PlayerBody> body;
  Ref<PlayerMoves> moves;

  int defaultPlayerHP = 100;
  int healthPoints = 0;
  int startingHp = 0;
  RefCountedFlag GOD_MODE;   // no damage while it is held
  bool isRespawned = false;  // revived in this level
  bool halfHp = false;       // revived with half of his health
  EntryState entryState = EntryState::run;

  static const Pet* ActivePet();    // the postman's pet, or null; always null in the tower
  void SetupPetParams();            // sets full health, including the pet's bonus
  void AddArmorHealth(int amount);  // negative for weaker armor, which never kills the postman
  void ReceiveDamage(int damage, Vec2 from, Component* enemy = nullptr) override;
  void ReceiveDamage(const Collider& bodyPart, Vec2 from, int damage, Component* enemy) override;
  void Heal();
  void HealAmount(int amount);
  bool HasLessThanHalfHp() const { return startingHp >= 2 * healthPoints; }

  // Call when a stage is cleared. Prevents damage until the postman is ready on the next stage, and shooting
  // until AllowShooting().
  void SuspendCombat();
  void AllowShooting() { noShooting.Release(); }
  // Call this on the new figure that replaces the dead postman.
  void StartRevived(const Loadout& kept, bool withHalfHp);
  void ShowPose(State pose);            // plays the pose in its variant for the active weapon
  PlayerDynamicHolder* Holder() const;  // null while the postman is dead

  void OnCreate() override;
  void OnStart() override;

 private:
  void Init();
  void Die(Vec2 from);
  void BecomeReadyToShoot();
  void DisableGodMode();

  // --- Called by animation clips
  void CanShoot();
  void ReviveCompleted();

  Ref<Animator> anim;
  ScopedHold noShooting;
  ScopedHold stageProtection, reviveProtection;  // prevent damage between stages, and right after a revival
};

}  // namespace quill
