#include "game/play/shots/rockets/poison_cloud_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/damage_args.h"
#include "game/play/hits/shelter.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(PoisonCloudController);

namespace {

constexpr double growTime = 2;  // seconds

}  // namespace

void PoisonCloudController::Describe(Type<PoisonCloudController>& type) {
  type.AddFields<&PoisonCloudController::poisonCloudSize, &PoisonCloudController::poisonCloudDuration,
                 &PoisonCloudController::playerDamageDelay, &PoisonCloudController::playerDamage>();
}

// The object's scale contains the rocket's boost, which increases both size and duration.
void PoisonCloudController::OnEnable() {
  const double boost = Object().LocalScale().x;
  Tween::Value(this, boost, boost * poisonCloudSize, growTime, [this](double scale) {
    Object().SetLocalScale({scale, scale});
  });
  Object().Destroy(boost * poisonCloudDuration);
  // If the rocket flew too far, the postman may land in the cloud. He may already be on his way.
  const LevelProgression* level = LevelProgression::Instance();
  if (level && level->switchingStage > 0) Disarm();
  LevelEvents::stagePassed.Add(this, &PoisonCloudController::Disarm);
}

void PoisonCloudController::Disarm() { Get<Collider>()->SetEnabled(false); }

void PoisonCloudController::OnPhysicsStep() { playerDamageTimer += Time::physicsStep; }

void PoisonCloudController::OnTrigger(const Trigger& trigger) {
  if (trigger.other && trigger.other->tag == Tags::Enemy && !Shelter::IsSheltered(trigger.other->Position()))
    Strike(*trigger.other, {.Type = KillerType::Poison, .Point = trigger.other->Position()});
}

void PoisonCloudController::OnTriggerStay(const Trigger& trigger) {
  if (playerDamageTimer <= playerDamageDelay || !trigger.other || trigger.other->tag != Tags::Player1 ||
      Shelter::IsSheltered(trigger.other->Position()))
    return;
  playerDamageTimer = 0;
  const Vec2 at = trigger.other->Position();
  Strike(*trigger.other, {.Type = KillerType::Poison, .PlayerDamage = playerDamage, .Point = at});
  ParticleEmitter::PoisonEnemy(at);
}

}  // namespace quill
