// Aiming and shooting. Dragging a finger sets direction and force of the shot; a dotted path shows where the
// shot will go.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/player/trajectory_display.h"
#include "game/profile/save/storage.h"

namespace quill {

class Animator;
class PlayerController;
class PlayerLoadout;
class PlayerWeapon;
class Projectile;
struct Weapon;

class PlayerAim final : public Component {
 public:
  static constexpr Storage::Flag isPathOff{"IsAimOff"};  // a setting: hides the dotted path

  void Init();  // call once the level is initialized
  void SetAimData(float min, float max, float speed, int pointsAmount, bool displayLast);
  void ResetShooting();             // cancels the current aim
  void LowerWeapon();               // also stops the recoil animation
  bool IsFiringVolley() const;      // true until its recoil ends
  double FullPullDistance() const;  // length of a drag for full strength, in pixels

  bool showTutorial = false;  // first lesson: the path changes color when it hits the targets

  void OnCreate() override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  // --- Touch input
  bool IsReadyToShoot() const;
  void Aim();
  void Press();
  void Pull();
  void Release();
  void CancelPull();
  void ShowPullLine() const;

  // --- From the drag to the shot
  double AnimatorAim() const;  // value for the animator: 0 is straight up, 0.5 horizontal
  Vec2 GetDirection() const;
  double CalculateForce() const;                 // from the length of the drag, without the pet's bonus
  double ShotForce(const Weapon& weapon) const;  // with all bonuses
  ShotPath GetPath(const PlayerWeapon& weapon) const;
  void ShowPath();
  void HidePath();
  void FireProjectile();
  void FireShotInShop();
  void FireWeapon(PlayerWeapon& weapon, Vec2 direction, double force);
  void ShowFiredPath(Weapon*, Projectile* shot);
  void Kick(SceneObject* shot);  // called for every shot that is fired, also within a volley
  void StartRecoil();
  void PlayRecoil();
  void ShakeWeapon();
  TrajectoryDisplay* Display() const;

  Ref<PlayerController> player;
  Ref<PlayerLoadout> loadout;
  Ref<Animator> anim;
  Ref<PlayerWeapon> firedWeapon;

  Vec2 pressPixel, pullPixel;   // start and current position of the touch, on the screen
  double fullPullDistance = 1;  // in pixels, computed when the touch began
  double minPull = 20, maxPull = 39.9, pullSpeed = 3.3;
  double aimWhenTouchBegan = 0.5;  // animator's "Aim" value when the touch began
  double shootAnim = 0;            // progress of the recoil, 0 to 1
  ShotPath firedPath;
  bool startRecoil = false;
  bool isWindingUp = false;      // from the pull of the trigger to the first shot
  bool hasClicked = false;       // a touch was accepted for aiming
  bool shootingStarted = false;  // the drag is long enough to fire
  bool isTrajectoryDisabled = false;
};

}  // namespace quill
