// A weapon in the postman's hands. Its template is named after its WeaponType; where kinds of weapons differ
// only in their figures, the catalogue and the template say so.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"

namespace quill {

class Projectile;
struct Weapon;

class PlayerWeapon : public Component {
 public:
  static void Describe(Type<PlayerWeapon>& type);

  // Every projectile that any weapon fires.
  static inline Event<SceneObject*> Shot;

  quill::Weapon* Weapon = nullptr;

  void Setup(quill::Weapon& weapon);
  // Reads what its shots will need, so that the first explosion is as quick as the others.
  void PreloadProjectileAssets() const;

  // The catalogue's own force is added to the given one. `highestPoint` of the path is for the camera.
  SceneObject* ShootProjectile(Vec2 direction, double force, double highestPoint,
                               const Event<quill::Weapon*, Projectile*>& callback);

  SceneObject* GetShootingPoint() const { return shootPosition.Get(); }
  SceneObject* TrajectoryAnchor() const {
    return _trajectoryAnchor ? _trajectoryAnchor.Get() : shootPosition.Get();
  }

  void DetachWeapon();  // it falls, and is gone a little later

 private:
  void ShowSpark();

  Ref<SceneObject> shootPosition;      // the muzzle
  Ref<SceneObject> _trajectoryAnchor;  // where the dotted path begins, unless it is the muzzle
  std::vector<TemplateName> preloaded;
  std::vector<Vec2> grips;  // of the near hand and the far one
};

}  // namespace quill
