#include "game/play/enemies/guns/enemy_gun.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/hits/alert.h"
#include "game/play/shots/bombs/grenade_controller.h"
#include "game/play/structures/wreck.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(EnemyGun);

namespace {

constexpr double hardImpact = 6;
constexpr double strongestPush = 9, fastestSpin = 400;  // of the pieces of a broken gun
constexpr double shrinkage = 0.7;  // collider size relative to the sprite, since most parts are round

}  // namespace

void EnemyGun::Describe(Type<EnemyGun>& type) { type.AddFields<&EnemyGun::lifePoints>(); }

void EnemyGun::OnCreate() { anim = GetInChildren<Animator>(); }

const SceneObject& EnemyGun::Muzzle() const { return *anim->Get<Figure>()->Part("muzzle")->Find("Shot"); }

void EnemyGun::Flash() const { ParticleSystem::PlayAll(Muzzle()); }

HitResult EnemyGun::Damage(const DamageArgs& hit) {
  const bool isBump = hit.BossDamage == 0 && !hit.Blast && !hit.BreaksDevices();
  if (isBroken || isBump) return HitResult::Ignored;
  Break();
  return HitResult::Stopped;
}

void EnemyGun::OnContact(const Contact& contact) {
  if (isBroken || !contact.other || contact.other->tag == Tags::cannonBall) return;
  if (contact.other->Get<GrenadeController>()) return;  // grenades only count when they explode
  if (const auto* body = contact.other->Get<Body>()) lifePoints -= contact.speed * body->Mass();
  if (contact.speed > hardImpact || lifePoints <= 0) Break();
}

void EnemyGun::Break() {
  if (std::exchange(isBroken, true)) return;
  AlertEnemies(Object().Position());
  SoundManager::PlayOnceAt(Object().Position(), "Wood_Destruction"_sound);
  for (SpriteRenderer* piece : Object().GetAllInChildren<SpriteRenderer>()) {
    if (!piece->sprite) continue;     // some parts have a sprite only during certain clips
    Tween::KillAll(piece->Object());  // the crew may be turning the barrel
    piece->Object().SetLayer(Layer::deadBody);
    auto& box = piece->Object().Add<BoxCollider>();
    box.SetSize(piece->sprite->box.Size() * shrinkage);
    box.SetOffset(piece->sprite->box.Center());
    const Vec2 up{Random::Range(-strongestPush, strongestPush), Random::Range(0.0, strongestPush)};
    Wreck{.push = up, .spin = Random::Range(-fastestSpin, fastestSpin)}.Release(piece->Object());
  }
  broken.Raise();
  Object().Destroy();
}

}  // namespace quill
