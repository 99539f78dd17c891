// How the postman aims and shoots: a pull away from where the finger came down sets direction and force of
// the shot; the dotted path shows where it will go.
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
  static constexpr Storage::Flag isPathOff{"IsAimOff"};  // by the player's choice

  void Init();  // once the level stands
  void SetAimData(float min, float max, float speed, int pointsAmount, bool displayLast);
  void ResetShooting();     // forgets the shot being aimed
  void LowerWeapon();       // also in the middle of its recoil
  bool IsShaken() const;    // by a volley, until its end
  double FullPull() const;  // how far the finger travels for his full strength, in pixels

  bool showTutorial = false;  // the path tells when it will hit the lesson's target

  void OnCreate() override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  // --- The finger
  bool IsReady() const;
  void Aim();
  void Press();
  void Pull();
  void Release();
  void LosePull();
  void ShowPullLine() const;

  // --- From the pull to the shot
  double AimValue() const;
  Vec2 GetDirection() const;
  double CalculateForce() const;                 // of the pull
  double ShotForce(const Weapon& weapon) const;  // of the shot that it would fire
  ShotPath GetPath(const PlayerWeapon& weapon) const;
  void ShowPath();
  void HidePath();
  void FireProjectile();
  void TryOut();
  void Trigger(PlayerWeapon& weapon, Vec2 direction, double force);
  void KeepPath(Weapon*, Projectile* shot);
  void Kick(SceneObject* shot);  // at every shot that leaves
  void StartRecoil();
  void PlayRecoil();
  void ShakeWeapon();
  TrajectoryDisplay* Display() const;

  Ref<PlayerController> player;
  Ref<PlayerLoadout> loadout;
  Ref<Animator> anim;
  Ref<PlayerWeapon> triggered;  // the last one

  Vec2 pressPixel, pullPixel;  // where the finger came down and where it is, on the screen
  double fullPull = 1;         // as it was when the finger came down
  double minPull = 20, maxPull = 39.9, pullSpeed = 3.3;
  double restingAim = 0.5;  // where he pointed when the finger came down
  double shootAnim = 0;     // recoil, 0 to 1
  ShotPath firedPath;       // of the last shot
  bool startRecoil = false;
  bool isWindingUp = false;      // before the first shot of a volley
  bool hasClicked = false;       // a press was taken for aiming
  bool shootingStarted = false;  // and pulled far enough
  bool isTrajectoryDisabled = false;
};

}  // namespace quill
