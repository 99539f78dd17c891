#include "game/play/enemies/fliers/demon_dragon.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/play/enemies/body_part.h"
#include "game/play/enemies/weak_spot.h"
#include "game/play/enemies/wounds.h"

namespace quill {

COMPONENT(DemonDragon);

void DemonDragon::Describe(Type<DemonDragon>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&DemonDragon::shootDelay, &DemonDragon::damagePerCrystalHit, &DemonDragon::launch,
                 &DemonDragon::sprites>();
  type.AddChildReferences<&DemonDragon::crystal, &DemonDragon::core, &DemonDragon::muzzle,
                          &DemonDragon::shootFX, &DemonDragon::crystalShine, &DemonDragon::crystalHit>();
  type.AddClipMethods<&DemonDragon::Shoot, &DemonDragon::SetMouthOpen, &DemonDragon::SetMouthClosed>();
}

// The dragon attacks without waiting for a shot. Its alert isn't immediate, so that a wizard that turns into
// the dragon can pass on its health first.
void DemonDragon::Init() {
  EnemyController::Init();
  for (Body* limb : GetInChildren<Figure>()->Limbs()) limb->Object().Add<BodyPart>();
  Invoke(&DemonDragon::ForceAlert, 0);
}

void DemonDragon::OnAlert() {
  constexpr double distance = 24, flightTime = 2.5;
  maxHealthPoints = wounds->Health();
  PlaySound("DragonAngry"_sound);
  Tween::MoveX(Object(), Object().Position().x - distance, flightTime).With(Ease::OutQuad);
  Invoke(&DemonDragon::Attack, shootDelay);
}

// --- Attack

void DemonDragon::Attack() { anim->SetTrigger("attack"); }

void DemonDragon::Shoot() {
  if (isDead) return;
  launch.ShootVolley(muzzle->Position(), playerDamageMain, *this);
  shootFX->Play();
  PlaySound("FireballShoot"_sound);
  Invoke(&DemonDragon::Attack, shootDelay);
}

// --- Wounds

HitResult DemonDragon::DamageEnemy(const DamageArgs& hit) {
  if (wounds->IsInvulnerable()) return HitResult::Stopped;
  DamageArgs felt = hit;
  if (hit.Type != KillerType::Nuke && ReachesSpot(*core, hit)) {
    felt.BossDamage *= damagePerCrystalHit;
    crystalHit->Play();
    PlaySound("CrystalHit"_sound);
  }
  return EnemyController::DamageEnemy(felt);
}

void DemonDragon::Hurt(const DamageArgs&) {
  ShowCrystal();
  PlaySound("DragonDamage"_sound);
}

void DemonDragon::ShowCrystal() {
  constexpr double spent = 0.05, worn = 0.55;  // shares of the health below which the crystal looks cracked
  const double left = static_cast<double>(wounds->Health()) / maxHealthPoints;
  crystal->sprite = sprites.at(left < spent ? 2 : left < worn ? 1 : 0);
}

void DemonDragon::PlayDeath(const DamageArgs&) {
  CancelInvoke(&DemonDragon::Attack);
  anim->SetTrigger("die");
  for (const Body* limb : GetInChildren<Figure>()->Limbs()) limb->Object().SetLayer(Layer::deadBody);
  crystalShine->Stop();
  PlaySound("DragonDie"_sound);
  Perish();
  ShowCrystal();
}

}  // namespace quill
