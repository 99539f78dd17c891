#include "game/play/enemies/troop.h"

#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/play/enemies/enemy_dynamic_holder.h"

namespace quill {

namespace {

constexpr double hardKnock = 6;  // of a piece of a structure
constexpr double longestStruggle = 2;
constexpr double jumpFromFireDelay = 0.5;
constexpr Vec2 leap{100, 100};

}  // namespace

void Troop::Describe(Type<Troop>& type) {
  type.Inherit<Gretchin>();
  type.ClipMethod("IgnoreCollision", &Troop::IgnoreCollision);
  type.ClipMethod("StopIgnoreCollision", &Troop::StopIgnoreCollision);
  type.ClipMethod("Launch", &Troop::Launch);
}

int Troop::OneOf(int first, int count) { return Random::Range(first, first + count); }

bool Troop::IsOffBalance() const {
  return state == poses.falling || state == poses.looseFooting || state == poses.jump;
}

void Troop::EnemyUpdate() {
  EnemyController::EnemyUpdate();
  if (isDead || state != poses.looseFooting) return;
  balanceTimer += Time::Delta();
  if (balanceTimer > longestStruggle) Die({}, {}, false, {});
}

void Troop::Alert() {
  if (WakeUp()) PlaySound(AudioType::Enemy_Alert);
}

void Troop::OnAlert() {
  if (IsOffBalance()) return;
  state = OneOf(poses.alerts, 3);
}

void Troop::Celebrate() {
  if (IsOffBalance()) return;
  Interrupt();
  SetPose(OneOf(poses.victories, 3));
}

void Troop::Burn() { Invoke(&Troop::Jump, jumpFromFireDelay); }

// --- Losing the ground

void Troop::LooseFooting() {
  state = poses.looseFooting;
  Interrupt();
}

void Troop::FreeFall() {
  state = poses.falling;
  Interrupt();
  Scream();
}

void Troop::Jump() {
  if (isDead) return;
  state = poses.jump;
  if (auto* holder = GetInParents<EnemyDynamicHolder>()) holder->isJumping = true;
  Interrupt();
}

// To the side to which he tips.
void Troop::Launch() {
  if (Object().Up().x > 0) Face(1);
  Body& holder = *Get<Body>();
  holder.SetVelocity({});
  holder.AddImpulse({leap.x * Facing(), leap.y});
  Scream();
}

void Troop::Scream() {
  if (isDead || freeFallSound) return;
  freeFallSound = true;
  PlaySound(AudioType::Enemy_Falling);
}

void Troop::SetLimbsSolid(bool solid) {
  for (const Body* limb : figure->Limbs())
    for (Collider* each : limb->Colliders()) each->SetTrigger(!solid);
}

void Troop::OnChildCollision(const Contact& contact) {
  if (isDead || !contact.other) return;
  const SceneObject& other = *contact.other;
  const bool isPiece = other.Parent() || other.name == "Parent";
  if (isPiece && contact.speed > hardKnock) {
    Die({}, {}, false, {});
  } else if (other.tag == "Ground" && IsOffBalance()) {
    Get<Body>()->SetVelocity({});
    Die({}, {}, true, {});
  }
}

// --- Death

HitAnswer Troop::DamageEnemy(const DamageArgs& hit) {
  Die(hit.Point, hit.From, false, hit.Bones);
  return HitAnswer::FliesOn;
}

void Troop::Die(Vec2, Vec2 direction, bool, SkeletonType skeletonType) {
  if (isDead) return;
  StopIgnoreCollision();
  PlaySound(AudioType::Enemy_Death);
  FallApart(direction, skeletonType);
  DropWeapons();
}

}  // namespace quill
