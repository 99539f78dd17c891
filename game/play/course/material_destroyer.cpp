#include "game/play/course/material_destroyer.h"

#include <algorithm>
#include <array>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/play/effects/clean_up.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/shots/projectile.h"

namespace quill {

COMPONENT(MaterialDestroyer);

namespace {

constexpr std::array<std::string_view, 4> spared{"Player1", "ObjectDestroyer", "Ground", "SkillRocket"};

}  // namespace

void MaterialDestroyer::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider || std::ranges::count(spared, trigger.other->tag)) return;
  const Ref<Body> body = trigger.otherCollider->AttachedBody();
  if (!body) return;
  if (auto* shot = trigger.other->GetInParents<Projectile>()) return shot->End();
  // A walker's stand may get here before his limbs.
  auto* enemy = trigger.other->GetInParents<EnemyController>();
  if (!enemy) enemy = body->GetInChildren<EnemyController>();
  if (enemy) enemy->Die({});
  if (body) CleanUp::Park(body->Object());
}

}  // namespace quill
