#include "game/play/enemies/body_part.h"

#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/hits/shelter.h"
#include "game/play/player/balance.h"

namespace quill {

COMPONENT(BodyPart);
COMPONENT(HeadBodyPart);

void BodyPart::OnCreate() { parent = GetInParents<EnemyController>(); }

void BodyPart::OnContact(const Contact& contact) {
  if (!parent || !contact.other || contact.other->tag == Tags::BatteringRam ||
      contact.other->tag == Tags::Rocket)
    return;
  parent->OnChildCollision(contact);
}

void BodyPart::OnTrigger(const Trigger& trigger) {
  if (parent && trigger.other) parent->OnChildTrigger(trigger);
}

// A shield keeps flames out. Only the part's pivot must be inside, so a hat that sticks out of the shield is
// safe too.
void BodyPart::OnParticleHit(SceneObject& particles) {
  if (parent && !Shelter::Protects(Object().Position(), particles.Position()))
    parent->OnChildParticleHit(particles);
}

void HeadBodyPart::OnContact(const Contact& contact) {
  BodyPart::OnContact(contact);
  if (!parent || parent->isDead || !contact.other || contact.other->tag != Tags::Ground) return;
  const bool isBelow = contact.normal.y > 0.5;  // neither a wall nor a ceiling
  if (!isBelow || Object().Layer() == Layer::walkingEnemy) return;
  const auto* stand = parent->Get<Body>();
  if (stand && !Balance::HasToppled(*stand)) return;  // the enemy stands, and only its head touches a step
  const Vec2 center = parent->Middle();
  parent->Die({.Point = center, .From = center});
}

}  // namespace quill
