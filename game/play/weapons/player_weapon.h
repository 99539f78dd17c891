// A weapon in the postman's hands, created from the template that weapons.csv names. Most weapons need no
// subclass: they only differ in their template and their row of the table.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"

namespace quill {

class Animator;
class ParticleSystem;
class Projectile;
struct Weapon;

// A further shot fired by the same pull of the trigger.
struct ExtraShot {
  static void Describe(Type<ExtraShot>& type);

  double delay = 0;       // seconds after the first shot
  Ref<SceneObject> from;  // where the shot leaves the weapon; by default the muzzle
  double turn = 0;        // degrees relative to the first shot
};

class PlayerWeapon : public Component {
 public:
  static void Describe(Type<PlayerWeapon>& type);

  // Raised for every shot of any weapon, with its projectile, or null for a beam.
  static inline Event<SceneObject*> Shot;
  Event<> pulled;    // the player has pulled the trigger
  Event<int> fired;  // 0 for the first shot, then the index within the volley

  quill::Weapon* Weapon = nullptr;
  bool hasAmmo = true;     // set by PlayerLoadout
  double kickTime = 0.33;  // duration of the recoil in seconds; above 1, it blocks aiming

  void Setup(quill::Weapon& weapon) { Weapon = &weapon; }
  // Loads the templates of the weapon's shots in advance, to avoid a stutter at the first explosion.
  void PreloadProjectileAssets() const;

  // The weapon's own force is added to `force`. `highestPoint` of the path tells the camera how far to zoom
  // out.
  virtual void ShootProjectile(Vec2 direction, double force, double highestPoint);

  SceneObject* GetShootingPoint() const { return shootPosition.Get(); }
  SceneObject* TrajectoryAnchor() const {
    return _trajectoryAnchor ? _trajectoryAnchor.Get() : shootPosition.Get();
  }

  void ShowScope(bool on);  // the scope is shown during aim assist
  void DetachWeapon();      // drops the weapon, and destroys it a little later

  void OnEnable() override;

 protected:
  void Flash() const;

 private:
  Routine FireShot(Vec2 direction, double force, double highestPoint);
  Routine ShootExtraProjectile(int number, ExtraShot extra, Vec2 direction, double force);
  Projectile* Launch(SceneObject& from, Vec2 direction, double force);
  void ShowSpark(SceneObject& muzzle) const;

  Ref<Animator> anim;              // plays the "shoot" animation
  Ref<ParticleSystem> _shotVfx;    // muzzle flash of its own, if any
  Ref<SceneObject> _recoil;        // the part that moves back at a shot
  Ref<SceneObject> shootPosition;  // the muzzle
  Ref<SceneObject> scope;
  Ref<SceneObject> _trajectoryAnchor;  // where the dotted path begins, if not at the muzzle
  std::vector<TemplateName> preloaded;
  std::vector<Vec2> grips;  // hand positions: near hand, far hand
  double shotDelay = 0;     // seconds between the "shoot" animation's start and the shot
  std::vector<ExtraShot> volley;
  std::vector<Ref<Projectile>> flying;  // shots of the last volley, which ignore each other
};

}  // namespace quill
