#include "game/play/enemies/soldiers/thrower.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"

namespace quill {

void Thrower::Describe(Type<Thrower>& type) {
  type.InheritFrom<Soldier>();
  type.AddFields<&Thrower::weapon, &Thrower::launch, &Thrower::minShootDelay, &Thrower::maxShootDelay>();
}

Routine Thrower::Attack() {
  launch.shotCount = 1;
  SetPose("idle");
  for (;;) {
    co_await Seconds(Random::Range(minShootDelay, maxShootDelay));
    Swing();
  }
}

void Thrower::Throw(const SoundName& sound) {
  if (isDead || IsOffBalance()) return;
  const SceneObject& muzzle = *weapon->Find("Muzzle");
  launch.Shoot(muzzle.Position(), playerDamageMain, *this);
  ParticleSystem::PlayAll(muzzle);
  PlaySound(sound);
}

void Thrower::LooseFooting() {
  Soldier::LooseFooting();
  DropWeapons();
}

void Thrower::Jump() {
  Soldier::Jump();
  DropWeapons();
}

void Thrower::DropWeapons() {
  constexpr int order = 25;
  constexpr double dropTime = 8;
  if (weapon && weapon->IsSelfOrDescendantOf(Object())) Drop(*weapon, 3, order, dropTime);
}

}  // namespace quill
