#include "game/play/enemies/jellies/shooting_jelly.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/particle_system.h"

namespace quill {

COMPONENT(ShootingJelly);

void ShootingJelly::Describe(Type<ShootingJelly>& type) {
  type.InheritFrom<JellyEnemy>();
  type.AddFields<&ShootingJelly::launch, &ShootingJelly::shootDelay, &ShootingJelly::squash,
                 &ShootingJelly::shootInPosition>();
  type.AddOptionalChildReferences<&ShootingJelly::spawnParticle>();
}

void ShootingJelly::ForceAlert() {
  if (isAlerted) return;
  shootInPosition = true;
  Appear();
  if (spawnParticle) spawnParticle->SetActive(true);
  Squash(squash);
  WakeUp();
}

void ShootingJelly::OnAlert() {
  JellyEnemy::OnAlert();
  Start(&ShootingJelly::Spit);
}

Routine ShootingJelly::Spit() {
  constexpr double squashTime = 0.15;
  while (true) {
    co_await Seconds(shootDelay);
    if (isWinning || !MayShoot()) continue;
    Squash(squash);
    anim->SetTrigger("shoot");
    co_await Seconds(squashTime);
    Shoot();
  }
}

void ShootingJelly::Shoot() {
  SceneObject& muzzle = *Object().Find("Figure/Muzzle");
  muzzle.SetPosition(Bone(8).Object().Position());
  if (!launch.Shoot(muzzle.Position(), playerDamageMain, *this)) return;
  muzzle.GetInChildren<ParticleSystem>()->Play();
  PlaySound("JellyShooting"_sound);
}

}  // namespace quill
