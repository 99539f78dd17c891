#include "game/screens/map/duck_in_tow.h"

#include <cmath>

#include "engine/anim/animator.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(DuckInTow);

namespace {

constexpr double behind = 82, closeEnough = 8, outOfSight = 1200;  // map units
constexpr double catchUpRate = 3.2;  // how fast the duck closes the gap: decay rate per second

}  // namespace

void DuckInTow::OnStart() {
  anim = GetInChildren<Animator>();
  if (anim) anim->Play("Flutter");
}

void DuckInTow::OnFrame() {
  if (!anim) return;  // the player has a pet, which replaces the duck
  const SceneObject& postman = *Object().Parent();
  const Vec2 postmanAt = postman.LocalPosition(), size = postman.LocalScale();
  const Vec2 toGoal = postmanAt - Vec2{std::copysign(behind, size.x), 0} - position;
  const bool walks = toGoal.Length() > closeEnough;
  position = toGoal.Length() > outOfSight ? position + toGoal
                                          : position + toGoal * (1 - std::exp(-catchUpRate * Time::Delta()));
  anim->SetBool("walks", walks);
  if (walks && anim->IsInState("Idle")) anim->Play("Waddle");
  const double side = walks ? std::copysign(1, toGoal.x) : std::copysign(1, size.x);
  Object().SetLocalPosition({(position.x - postmanAt.x) / size.x, (position.y - postmanAt.y) / size.y});
  Object().SetLocalScale({side * std::copysign(1, size.x), 1});
}

}  // namespace quill
