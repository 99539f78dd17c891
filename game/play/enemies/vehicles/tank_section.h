// A storey of a tank's tower. It comes out of the hull, then its cannon does.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/enemies/launch_force.h"

namespace quill {

class Collider;
class ParticleSystem;

class TankSection final : public Component {
 public:
  static void Describe(Type<TankSection>& type);

  int hp = 2;
  Ref<SceneObject> spark;  // as the whole machine ends

  Routine Rise();  // goes on where it was interrupted
  bool IsOut() const { return isOut; }
  bool IsBroken() const { return hp == 0; }
  double Foot() const;  // the height at which hits begin to reach it

  void Shoot(int damage, Component& owner);
  void Break();

 private:
  std::optional<Vec2> out;  // where it stands then; else it has always been there
  Vec2 mountOut{2.12, 4.87}, cannonOut{3.82, 5.21};
  double riseTime = 0.6;  // seconds, of each
  LaunchForce launch;
  Ref<Collider> hull;
  Ref<SceneObject> mount, cannon, muzzle;
  Ref<ParticleSystem> shootFX, explosionFX;
  bool isOut = false, isArmed = false;
};

}  // namespace quill
