// A section of a tank's tower. It rises out of the hull, then its cannon slides out.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class Collider;
class ParticleSystem;

class TankSection final : public Component {
 public:
  static void Describe(Type<TankSection>& type);

  int hp = 2;
  Ref<SceneObject> spark;  // lights up when the whole tank explodes

  Routine Rise();  // continues where it was interrupted
  bool HasRisen() const { return hasRisen; }
  bool IsBroken() const { return hp == 0; }
  double Foot() const;  // y of its lower edge; only hits above it count

  void Shoot(int damage, Component& owner);
  void Break();

 private:
  std::optional<Vec2> out;  // position of a raised section; empty if it doesn't need to rise
  Vec2 mountOut{2.12, 4.87}, cannonOut{3.82, 5.21};  // positions of both when they have slid out
  double riseTime = 0.6;                             // seconds for each movement
  LobAim launch;
  Ref<Collider> hull;
  Ref<SceneObject> mount, cannon, muzzle;
  Ref<ParticleSystem> shootFX, explosionFX;
  bool hasRisen = false, isArmed = false;
};

}  // namespace quill
