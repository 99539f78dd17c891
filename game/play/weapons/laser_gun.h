// Fires no shot but a beam: at once, straight through everything, until a dome stops it.
#pragma once

#include "engine/terrain/stamp_shape.h"
#include "game/play/weapons/player_weapon.h"

namespace quill {

class LaserGun final : public PlayerWeapon {
 public:
  static void Describe(Type<LaserGun>& type);

  static inline Event<Vec2, Vec2> Beamed;  // from where to where

  void ShootProjectile(Vec2 direction, double force, double highestPoint) override;

 private:
  struct Beam {
    Vec2 from, way;
    double length;
    Vec2 Middle() const { return from + way * (length / 2); }
  };

  Routine DoLaserAttack(Beam beam);
  SceneObject* Draw(const Beam& beam) const;
  void Cut(const Beam& beam) const;
  void Harm(const Beam& beam) const;
  void Push(const Beam& beam) const;

  StampShape _groundStamp;
  TemplateName _projectileVfxPrefab;  // the head of the beam, which draws it
  double _width = 2;                  // of the cut
  double _physicsWidth = 1.5;         // of the harm
  double _length = 100;
  double _pushForce = 20;
  double _flySpeed = 1000;
  int _damage = 1000;  // to structures
};

}  // namespace quill
