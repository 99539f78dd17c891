#include "game/level_objects/material_destroyer.h"

#include <algorithm>
#include <array>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/level_objects/clean_up.h"

namespace quill {

COMPONENT(MaterialDestroyer);

namespace {

constexpr Vec2 parking{-504, -200};
constexpr std::array<std::string_view, 4> spared{"Player1", "ObjectDestroyer", "Ground", "SkillRocket"};

}  // namespace

void MaterialDestroyer::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider || std::ranges::count(spared, trigger.other->tag)) return;
  if (Body* body = trigger.otherCollider->AttachedBody()) CleanUp::Park(body->Object(), parking);
}

}  // namespace quill
