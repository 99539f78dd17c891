// The postman: aims, shoots, gets hurt, dies and comes back. A pull away from where the finger came down
// sets direction and force of the shot; the dotted path shows where it will go.
#pragma once

#include <array>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "game/player/trajectory_display.h"

namespace quill {

class Animator;
class AudioSource;
class Collider;
class PlayerDynamicHolder;
class PlayerWeapon;
class Projectile;
struct Weapon;

class PlayerController final : public Component {
 public:
  static void Describe(Type<PlayerController>& type);

  // The animator knows these by number. With a weapon at the hip, minigunIdle and what follows take the
  // places of idle and what follows.
  enum class EntryState { walk, run, jump, revive, jumpMinigun, reviveMinigun };
  enum class State { idle, victory1, victory2, victory3, exit1, exit2, exit3, minigunIdle };

  static int PoseWith(const Weapon* weapon, State pose);  // the animator's number
  static constexpr double VictoryTime(State pose) { return pose == State::victory1 ? 3.4 : 1.65; }  // seconds

  static constexpr int slots = 3;

  Event<> attackedCastleEvent;  // a shot has reached the enemies: they wake
  Event<> inPosition;           // ready to shoot
  Event<Component*> hpChanged;  // with whoever caused it, or nothing
  Event<Weapon*, Projectile*> shotFired;

  // --- Health
  int defaultPlayerHP = 100;
  int healthPoints = 0;
  int startingHp = 0;
  bool GOD_MODE = false;  // takes no damage and cannot die
  bool isDead = false;
  bool isRespawned = false;  // came back from the dead
  bool halfHp = false;       // and only half of him

  void SetupPetParams();  // health and force, the pet's share included
  void AddArmorHealth(int amount);
  // `from` is where the blow came from. On the head it counts double.
  void ReceiveDamage(int damage, Vec2 from, Component* enemy = nullptr);
  void ReceiveDamage(const Collider& bodyPart, Vec2 from, int damage, Component* enemy);
  void ReceiveKnock(const Contact& contact);  // something solid hit a limb
  void Heal();
  void HealAmount(int amount);
  bool HasLessThanHalfHp() const { return startingHp >= 2 * healthPoints; }
  Vec2 GetRandomBodyPartPosition() const;
  void IgnoreCollisionWith(Collider* other, bool ignore);

  // --- Weapons. The active slot's holder is the only active one.
  std::array<Weapon*, slots> Weapons{};
  std::array<int, slots> Ammo{};
  Weapon* activeWeapon = nullptr;
  int activeWeaponIndex = 0;

  void SetWeapons(const std::vector<Weapon*>& weapons);  // with full ammunition; empty entries are left out
  void SetWeapon(int slot, Weapon* weapon);
  void ShowSlot(int slot);
  // While a level runs. A newly equipped weapon comes with full ammunition.
  void ApplyNewWeapon(const std::vector<Weapon*>& weapons, bool isCurrentWeaponReplaced, Weapon* newWeapon);
  void ChangeWeapon(Weapon* weapon);  // takes it from behind his back
  void AddAmmo(const Weapon* weapon, int ammo);
  bool IsWeaponAmmoZero(const Weapon* weapon) const;
  bool HasAmmo() const;            // in the weapon that he holds
  bool HasShotEverything() const;  // of all weapons
  PlayerWeapon* HeldWeapon() const;

  // --- Aiming
  bool canShoot = false;
  void SetAimData(float min, float max, float speed, int pointsAmount, bool displayLast);
  void ResetShooting();  // forgets the shot being aimed
  bool IsAiming() const { return shootingStarted; }

  // --- Coming, winning, leaving
  // A new figure takes the dead one's place.
  void ComeBack(const std::array<Weapon*, slots>& weapons, const std::array<int, slots>& ammo, int activeSlot,
                bool withHalfHp);
  void JumpIn();  // to the next stage
  void ActivateVictoryAnim(bool canShootAfterVictory);
  void ExitAnimation();
  void JumpFromMainMenu();

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  enum class SwapWeaponState { none, bazooka1, bazooka2 };  // two of each pair of weapon kinds

  // --- Aiming
  void Init();
  void Aim();
  void Press();
  void Pull();
  void Release();
  double AimValue() const;
  Vec2 GetDirection() const;
  double CalculateForce() const;                 // of the pull
  double ShotForce(const Weapon& weapon) const;  // of the shot that it would fire
  ShotPath GetPath(const PlayerWeapon& weapon) const;
  void ShowPath();
  void HidePath();
  void FireProjectile();
  void PlayRecoil();
  void ShakeWeapon();
  TrajectoryDisplay* Display() const;

  // --- Weapons
  int ActiveSlot() const;  // -1: none
  void RemoveWeapon(int slot);

  // --- Health
  void Die(Vec2 from);
  void GetSoul();
  void ShowHit(Vec2 from) const;
  void DetachWeapon();
  void DisableGodMode();

  // --- Called by the clips
  void CanShoot();
  void StopPlayer();
  void SwitchWeapons();
  void EnableShoot();
  void SpawnBlast();
  void ReviveResetWepaonPosition();
  void ReviveCompleted();
  void JumpLandingSound();
  void ActivateDust();
  void StartRunningSound();
  void StopRunning();
  void ExitSound();

  void ShowState(State pose);  // in the active weapon's own manner
  void GetReady();
  void FinishVictory();
  void IgnoreCollision();  // nothing may knock him over while he poses
  void StopIgnoreCollision();
  void VictorySound();
  void JumpSound();

  PlayerDynamicHolder* Holder() const;

  std::vector<Ref<SceneObject>> weaponHolders;
  Ref<SceneObject> bloodSpawnPosition;
  double speedThresholdForDamage = 6;
  double damageMultiplier = 0.1;

  Ref<Animator> anim;
  std::vector<Ref<Collider>> allBodyParts;
  std::array<Ref<PlayerWeapon>, slots> playerWeapons;
  Ref<AudioSource> runningAudio;
  EntryState entryState = EntryState::run;
  SwapWeaponState swapState = SwapWeaponState::none;

  Vec2 pressPixel;             // on the screen: the view may move and widen meanwhile
  Vec2 pressPoint, pullPoint;  // the same and the finger's place now, in the world
  double minPull = 20, maxPull = 39.9, pullSpeed = 6.5838;
  double petForceMultiplier = 0;
  double restingAim = 0.5;  // where he pointed when the finger came down
  double shootAnim = 0;     // recoil, 0 to 1
  bool startRecoil = false;
  bool hasClicked = false;       // a press was taken for aiming
  bool shootingStarted = false;  // and pulled far enough
  bool showTutorial = false;
  bool isTrajectoryDisabled = false;  // by the player
  bool canShootAfterVictory = false;
};

// On every limb: tells him what hits it.
class PlayerBodyPart final : public Component {
 public:
  void OnCreate() override;
  void OnContact(const Contact& contact) override;

 private:
  Ref<PlayerController> parent;
};

}  // namespace quill
