#include "game/play/course/material_destroyer.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/base/tags.h"
#include "game/play/devices/traps/lava_pool.h"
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
  // Of the ground, only pieces that have broken off can fall out of the level.
  if (isEarth && body->Kind() != BodyType::Dynamic) return;
  if (auto* shot = trigger.other->GetInParents<Projectile>()) return shot->End();
  if (auto* enemy = trigger.other->GetInParents<EnemyController>()) enemy->Die({});
  if (!body) return;
  // The body may carry enemies that haven't reached the trigger themselves, such as the crew of a raft.
  for (EnemyController* each : body->Object().GetAllInChildren<EnemyController>()) each->Die({});
  if (const auto* lava = Get<LavaPool>()) lava->Swallow(body->Object());
  CleanUp::Park(body->Object());
  // Enemies' shots are destroyed at once: they would pile up while the player takes time to aim.
  if (body->Object().Get<EnemyShot>()) body->Object().Destroy();
}

}  // namespace quill
