#include "game/play/course/chest.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/tween/tween.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

COMPONENT(Chest);

namespace {

constexpr double liftTime = 0.8;
constexpr double lift = 1, tilt = -20;
constexpr double fullSize = 5;

}  // namespace

HitAnswer Chest::Damage(const DamageArgs&) {
  GetReward();
  return HitAnswer::Stopped;
}

void Chest::GetReward() {
  if (opened) return;
  opened = true;
  if (auto* body = Get<Body>()) body->Destroy();
  if (auto* collider = Get<Collider>()) collider->Destroy();

  SceneObject& chest = Object();
  Tween::MoveY(chest, chest.Position().y + lift, liftTime);
  Tween::Turn(chest, tilt, liftTime).Then([&chest] { Tween::ShakePosition(chest, 1); });
  Tween::Scale(chest, {fullSize, fullSize}, 1).After(liftTime).Then([this] { FlyToPlayer(); });
}

void Chest::FlyToPlayer() {
  if (const PlayerController* player = PlayerDynamicHolder::Player())
    Tween::Move(Object(), player->Object().Position(), 1);
  Tween::Scale(Object(), {0, 0}, 1);
}

}  // namespace quill
