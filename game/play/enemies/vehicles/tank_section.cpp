#include "game/play/enemies/vehicles/tank_section.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/fly_apart.h"
#include "game/play/enemies/kick_back.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(TankSection);

void TankSection::Describe(Type<TankSection>& type) {
  type.AddFields<&TankSection::hp, &TankSection::spark, &TankSection::out, &TankSection::mountOut,
                 &TankSection::cannonOut, &TankSection::riseTime, &TankSection::launch, &TankSection::hull>();
  type.AddChildReferences<&TankSection::mount, &TankSection::cannon, &TankSection::muzzle,
                          &TankSection::shootFX, &TankSection::explosionFX>();
}

Routine TankSection::Rise() {
  if (isArmed || IsBroken()) co_return;
  if (out && !hasRisen) co_await Tween::MoveLocal(Object(), *out, riseTime).With(Ease::OutSine);
  hasRisen = true;
  co_await Tween::MoveLocal(*mount, mountOut, riseTime);
  if (mount->IsSelfOrDescendantOf(Object())) co_await Tween::MoveLocal(*cannon, cannonOut, riseTime);
  isArmed = true;
}

double TankSection::Foot() const { return hull->Bounds().min.y; }

void TankSection::Shoot(int damage, Component& owner) {
  launch.ShootAlong(muzzle->Forward() * -1, muzzle->Position(), damage, owner);
  KickBack(*cannon, -1, 0.2, 0.5);
  shootFX->Play();
  SoundManager::PlayOnceAt(muzzle->Position(), "Cannon_Bazooka_Shot"_sound);
}

void TankSection::Break() {
  hp = 0;
  for (SceneObject* each : {mount.Get(), cannon.Get(), &Object()}) Tween::KillAll(*each);
  explosionFX->Play();
  SoundManager::PlayOnceAt(Object().Position(), "Wood_Destruction"_sound);
  FlyApart(Object());
}

}  // namespace quill
