#include "game/play/course/material_destroyer.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/base/tags.h"
#include "game/play/effects/clean_up.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/shots/projectile.h"

namespace quill {

COMPONENT(MaterialDestroyer);

void MaterialDestroyer::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider) return;
  if (trigger.other->tag.IsOneOf({Tags::Player1, Tags::ObjectDestroyer, Tags::SkillRocket, Tags::NukeBomb}))
    return;
  const Ref<Body> body = trigger.otherCollider->AttachedBody();
  if (!body) return;
  const bool isEarth = trigger.other->tag == Tags::Ground;
  if (isEarth && body->Kind() != BodyType::Dynamic) return;  // only what has broken off falls out
  if (auto* shot = trigger.other->GetInParents<Projectile>()) return shot->End();
  if (auto* enemy = trigger.other->GetInParents<EnemyController>()) enemy->Die({});
  if (!body) return;
  // A walker's stand may get here before his limbs, and a raft brings its whole crew.
  for (EnemyController* each : body->Object().GetAllInChildren<EnemyController>()) each->Die({});
  CleanUp::Park(body->Object());
  // Enemies shoot for as long as the player thinks.
  if (body->Object().Get<EnemyShot>()) body->Object().Destroy();
}

}  // namespace quill
