#include "game/play/enemies/fliers/flying_eye_boss.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "engine/tween/ease.h"
#include "game/play/enemies/wounds.h"
#include "game/play/structures/wreck.h"

namespace quill {

COMPONENT(FlyingEyeBoss);

void FlyingEyeBoss::Describe(Type<FlyingEyeBoss>& type) {
  type.InheritFrom<FlyingEye>();
  type.AddFields<&FlyingEyeBoss::flyingEye, &FlyingEyeBoss::eyesRotationSpeed, &FlyingEyeBoss::ring>();
  type.AddChildReferences<&FlyingEyeBoss::ProtectionArea>();
  type.AddPoses({"die"});
  type.AddClipMethods<&FlyingEyeBoss::DisableAnimator>();
}

void FlyingEyeBoss::Init() {
  FlyingEye::Init();
  ProtectionArea->SetParent(Object().Parent());  // so that it doesn't move with the boss
  for (SceneObject* part : ring->Children()) seats.push_back({.place = part->Find("Place")});
}

void FlyingEyeBoss::OnAlert() {
  FlyingEye::OnAlert();
  FlyToMiddle();
}

void FlyingEyeBoss::EnemyUpdate() {
  FlyingEye::EnemyUpdate();
  if (isDead) return;
  ring->SetAngle(ring->Angle() + eyesRotationSpeed * Time::Delta());
  MoveSmallEyes();
}

// --- The small eyes

// The boss loses a hair curler with each of its last three hearts.
void FlyingEyeBoss::Hurt(const DamageArgs&) {
  constexpr Vec2 push{0, 14};
  constexpr double spin = 400;
  anim->SetTrigger("hurt");
  const char* const curlers[] = {"curler1", "curler2", "curler3"};
  for (std::size_t i = wounds->Health(); i < std::size(curlers); ++i)
    if (SceneObject* each = figure->Part(curlers[i]); each && each->Parent())
      Wreck{.push = push, .spin = Random::Range(-spin, spin)}.Release(*each);
  StartWhileAlive(SpawnEyes());
}

// At first only two or three eyes come, later one for each free seat.
Routine FlyingEyeBoss::SpawnEyes() {
  constexpr double delay = 0.3;
  co_await Seconds(delay);
  const int health = wounds->Health();
  int called = health == 4 ? 2 : health == 3 ? 3 : static_cast<int>(seats.size());
  for (Seat& seat : seats) {
    if (called == 0) break;
    if (seat.eye && !seat.eye->isDead) continue;
    seat.eye = Assets::Instantiate(flyingEye, {.position = Object().Position(), .parent = Object().Parent()})
                   ->Get<WingedEnemy>();
    seat.eye->RideOnBoss();
    seat.eyeSpawnedAt = Time::Now();
    --called;
  }
  if (health > 1) co_return;
  co_await Seconds(delay);
  ProtectMotherEye();
}

void FlyingEyeBoss::MoveSmallEyes() {
  constexpr double wayTime = 3;
  for (const Seat& seat : seats) {
    if (!seat.eye || !seat.eye->IsRidingOnBoss()) continue;
    const double share = Eased(Ease::InOutQuad, std::min(1.0, (Time::Now() - seat.eyeSpawnedAt) / wayTime));
    seat.eye->Object().SetPosition(Lerp(Object().Position(), seat.place->Position(), share));
  }
}

void FlyingEyeBoss::ProtectMotherEye() {
  for (const Seat& seat : seats)
    if (seat.eye) seat.eye->FlyFreely(*ProtectionArea->Get<PolygonCollider>());
}

// --- Death: the small eyes die with the boss

void FlyingEyeBoss::FallOrVanish() {
  constexpr double push = 9, spin = 200;
  SetPose("die");
  for (const Seat& seat : seats) {
    SceneObject& part = *seat.place->Parent();
    const Vec2 outwards = (seat.place->Position() - ring->Position()).Normalized();
    Wreck{.push = outwards * push, .spin = Random::Range(-spin, spin)}.Release(part);
  }
  for (const Seat& seat : seats)
    if (seat.eye) seat.eye->Die({});
}

}  // namespace quill
