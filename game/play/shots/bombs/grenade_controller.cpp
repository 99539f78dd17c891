#include "game/play/shots/bombs/grenade_controller.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/alert.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(GrenadeController);

namespace {

constexpr double silentSpeed = 1;  // below this speed, the grenade rolls without impact sounds

// The grenade flashes red and white, faster and faster. Each phase has a number of color changes, and the
// time between two of them as a share of the fuse time.
constexpr struct {
  int count;
  double share;
} flashes[] = {{4, 0.125}, {4, 0.075}, {6, 0.036}};

}  // namespace

void GrenadeController::Describe(Type<GrenadeController>& type) {
  type.InheritFrom<ExplosiveProjectile>();
  type.AddFields<&GrenadeController::explosiveTime, &GrenadeController::killingSpeed>();
}

void GrenadeController::OnCreate() {
  ExplosiveProjectile::OnCreate();
  sprite = GetInChildren<SpriteRenderer>();
}

void GrenadeController::OnEnable() {
  hasCollided = false;
  timer = explosiveTime;
  rotationSpeed = Random::Range(-12.0, -5.0);
  Start(&GrenadeController::Flash);
}

Routine GrenadeController::Flash() {
  const Color white, red{1, 0.35, 0.3};
  for (const auto& [count, share] : flashes)
    for (int i = 0; i < count; ++i) {
      co_await Seconds(share * explosiveTime);
      if (sprite) sprite->color = sprite->color == white ? red : white;
    }
}

void GrenadeController::OnPhysicsStep() {
  SetLayers(killingSpeed);
  if (hasCollided)
    SlowReturn();
  else
    Object().SetAngle(Object().Angle() + rotationSpeed);
  timer -= Time::physicsStep;
  if (timer <= 0) Explode(nullptr);
}

// Contacts do damage too: a fast grenade may bounce off before its trigger collider touches the target.
void GrenadeController::OnContact(const Contact& contact) {
  if (!contact.other) return;
  if (thisFrameSpeed > silentSpeed) {
    SoundManager::PlayOnce("Grenade_Hit_Stuff"_sound);
    if (contact.other->tag == Tags::Ground && !contact.points.empty())
      ParticleEmitter::GetGroundParticle(*contact.other, contact.points[0], 90);
  }
  if (contact.otherCollider) Hurt(contact.otherCollider->Object());
  if (std::exchange(hasCollided, true)) return;
  AlertEnemies(Object().Position());
  StrikeUnlessJustStruck(*contact.other, {.BossDamage = 0,
                                          .BalkDamage = DamageArgs::grenadeImpact,
                                          .From = Object().Position(),
                                          .HoleRadius = Get<CircleCollider>()->WorldRadius()});
  if (contact.other->tag == Tags::Barrel) Explode(nullptr);
}

void GrenadeController::OnTrigger(const Trigger& trigger) {
  if (trigger.other) Hurt(*trigger.other);
}

// Skips barrels and wood, which react to the impact in OnContact. If this ignited a barrel, the barrel's
// explosion would throw the grenade away.
void GrenadeController::Hurt(const SceneObject& other) {
  if (thisFrameSpeed >= killingSpeed && !other.tag.IsOneOf({Tags::Barrel, Tags::Wood}))
    StrikeUnlessJustStruck(other, {.PlayerDamage = playerDamage / 2, .From = Object().Position()});
}

}  // namespace quill
