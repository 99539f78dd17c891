#include "game/screens/map/duck_in_tow.h"

#include <cmath>

#include "engine/anim/animator.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(DuckInTow);

namespace {

constexpr double behind = 82, closeEnough = 8, outOfSight = 1200;  // map units
constexpr double haste = 3.2;  // how fast the duck closes the gap: decay rate per second

}  // namespace

void DuckInTow::OnStart() {
  anim = GetInChildren<Animator>();
  if (anim) anim->Play("Flutter");
}

void DuckInTow::OnFrame() {
  if (!anim) return;  // the player has a pet, which replaces the duck
  const SceneObject& postman = *Object().Parent();
  const Vec2 his = postman.LocalPosition(), size = postman.LocalScale();
  const Vec2 way = his - Vec2{std::copysign(behind, size.x), 0} - place;
  const bool walks = way.Length() > closeEnough;
  place = way.Length() > outOfSight ? place + way : place + way * (1 - std::exp(-haste * Time::Delta()));
  anim->SetBool("walks", walks);
  if (walks && anim->IsIn("Idle")) anim->Play("Waddle");
  const double side = walks ? std::copysign(1, way.x) : std::copysign(1, size.x);
  Object().SetLocalPosition({(place.x - his.x) / size.x, (place.y - his.y) / size.y});
  Object().SetLocalScale({side * std::copysign(1, size.x), 1});
}

}  // namespace quill
