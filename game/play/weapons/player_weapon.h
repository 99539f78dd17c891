// A weapon in the postman's hands. The catalogue names its template; where kinds of weapons differ
// only in their figures, the catalogue and the template say so.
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

// One more shot of the same pull.
struct ExtraShot {
  static void Describe(Type<ExtraShot>& type);

  double delay = 0;       // seconds after the first
  Ref<SceneObject> from;  // where it leaves; else the muzzle
  double turn = 0;        // degrees off the first one's way
};

class PlayerWeapon : public Component {
 public:
  static void Describe(Type<PlayerWeapon>& type);

  // Every projectile that any weapon fires; nothing for a beam.
  static inline Event<SceneObject*> Shot;
  Event<> pulled;    // its trigger
  Event<int> fired;  // 0 for the first shot of a pull, then those of the volley

  quill::Weapon* Weapon = nullptr;
  bool hasAmmo = true;     // its bearer counts
  double kickTime = 0.33;  // seconds that it shakes him; he aims again after that

  void Setup(quill::Weapon& weapon) { Weapon = &weapon; }
  // Reads what its shots will need, so that the first explosion is as quick as the others.
  void PreloadProjectileAssets() const;

  // The catalogue's own force is added to the given one. `highestPoint` of the path is for the camera.
  virtual void ShootProjectile(Vec2 direction, double force, double highestPoint);

  SceneObject* GetShootingPoint() const { return shootPosition.Get(); }
  SceneObject* TrajectoryAnchor() const {
    return _trajectoryAnchor ? _trajectoryAnchor.Get() : shootPosition.Get();
  }

  void ShowScope(bool on);  // for steady hands
  void DetachWeapon();      // it falls, and is gone a little later

  void OnEnable() override;

 protected:
  void Flash() const;

 private:
  Routine FireShot(Vec2 direction, double force, double highestPoint);
  Routine ShootExtraProjectile(int number, ExtraShot extra, Vec2 direction, double force);
  Projectile* Launch(SceneObject& from, Vec2 direction, double force);
  void ShowSpark(SceneObject& from) const;

  Ref<Animator> anim;              // that plays its "shoot"
  Ref<ParticleSystem> _shotVfx;    // its own flash, where it has one
  Ref<SceneObject> _recoil;        // the part that is thrown back
  Ref<SceneObject> shootPosition;  // the muzzle
  Ref<SceneObject> scope;
  Ref<SceneObject> _trajectoryAnchor;  // where the dotted path begins, unless it is the muzzle
  std::vector<TemplateName> preloaded;
  std::vector<Vec2> grips;  // of the near hand and the far one
  double shotDelay = 0;     // seconds from its own "shoot" to the shot
  std::vector<ExtraShot> volley;
  std::vector<Ref<Projectile>> flying;  // of the last volley
};

}  // namespace quill
