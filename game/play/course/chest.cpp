#include "game/play/course/chest.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/tween/tween.h"
#include "game/play/course/collectible.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

COMPONENT(Chest);

namespace {

constexpr double liftTime = 0.8, growTime = 1;
constexpr double lift = 1, tilt = -20;
constexpr double fullSize = 5;

}  // namespace

void Chest::Describe(Type<Chest>& type) {
  type.AddChildReferences<&Chest::closed, &Chest::open, &Chest::star>();
}

HitResult Chest::Damage(const DamageArgs&) {
  GetReward();
  return HitResult::Stopped;
}

void Chest::GetReward() {
  if (std::exchange(isOpened, true)) return;
  if (star) star->Earn();  // counts at once, because the player may leave the level before the star appears
  if (auto* body = Get<Body>()) body->Destroy();
  if (auto* collider = Get<Collider>()) collider->Destroy();

  SceneObject& chest = Object();
  Tween::MoveY(chest, chest.Position().y + lift, liftTime);
  Tween::Turn(chest, tilt, liftTime).Then([this] { Open(); });
  Tween::Scale(chest, {fullSize, fullSize}, growTime).After(liftTime).Then([this] { GiveStar(); });
}

void Chest::Open() {
  Tween::ShakePosition(Object(), growTime);
  closed->SetActive(false);
  open->SetActive(true);
  star->Object().SetActive(true);
}

void Chest::GiveStar() {
  if (star) star->PickUp();
  if (const PlayerController* player = PlayerDynamicHolder::Player())
    Tween::Move(Object(), player->Object().Position(), 1);
  Tween::Scale(Object(), {0, 0}, 1);
}

}  // namespace quill
