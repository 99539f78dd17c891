// Fires a beam instead of a projectile: it hits instantly and passes through everything except shields.
#pragma once

#include "engine/terrain/stamp_shape.h"
#include "game/play/weapons/player_weapon.h"

namespace quill {

class LaserGun final : public PlayerWeapon {
 public:
  static void Describe(Type<LaserGun>& type);

  static inline Event<Vec2, Vec2> BeamFired;  // start and end

  void ShootProjectile(Vec2 direction, double force, double highestPoint) override;

 private:
  struct Beam {
    Vec2 from, direction;
    double length;
    Vec2 Middle() const { return from + direction * (length / 2); }
  };

  Routine DoLaserAttack(Beam beam);
  SceneObject* Draw(const Beam& beam) const;
  void Cut(const Beam& beam) const;
  void DamageTargets(const Beam& beam) const;
  void Push(const Beam& beam) const;

  StampShape _groundStamp;
  TemplateName _projectileVfxPrefab;  // moving tip of the beam, which draws its trail
  double _width = 2;                  // width of the cut in the ground
  double _physicsWidth = 1.5;         // width of the area that takes damage
  double _length = 100;
  double _pushForce = 20;
  double _flySpeed = 1000;
  int _damage = 1000;  // to structures
};

}  // namespace quill
