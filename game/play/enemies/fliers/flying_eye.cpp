#include "game/play/enemies/fliers/flying_eye.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"

namespace quill {

COMPONENT(FlyingEye);

void FlyingEye::Describe(Type<FlyingEye>& type) {
  type.InheritFrom<WingedEnemy>();
  type.AddFields<&FlyingEye::launch, &FlyingEye::shootSound, &FlyingEye::shootingFrequency,
                 &FlyingEye::muzzle>();
  type.AddClipMethods<&FlyingEye::Shoot, &FlyingEye::FlyToNextArea>();
}

void FlyingEye::OnAlert() {
  launch.shotCount = 1;
  WingedEnemy::OnAlert();
}

void FlyingEye::Arrive() {
  if (isWinning) return FlyToNextArea();
  currentShootingChance += shootingFrequency;
  if (Random::Range(0, 100) >= currentShootingChance) return FlyToNextArea();
  currentShootingChance = 0;
  Attack();
}

void FlyingEye::Attack() { anim->SetTrigger("shoot"); }

void FlyingEye::Shoot() {
  if (isDead) return;
  launch.Shoot(muzzle->Position(), playerDamageMain, *this);
  ParticleSystem::PlayAll(*muzzle);
  PlaySound(shootSound);
}

}  // namespace quill
