#include "game/play/enemies/troop.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/base/tags.h"
#include "game/play/enemies/enemy_dynamic_holder.h"

namespace quill {

namespace {

constexpr double longestStruggle = 2;
constexpr double jumpFromFireDelay = 0.5;
constexpr double respawnTime = 0.5;
constexpr Vec2 leap{100, 100};

}  // namespace

void Troop::Describe(Type<Troop>& type) {
  type.Inherit<Gretchin>();
  type.Fields<&Troop::idleType, &Troop::alertSound, &Troop::fallSound, &Troop::deathSound>();
  type.Poses({"idle", "alert", "victory", "falling", "looseFooting", "jump"});
  type.ClipMethods<&Troop::Sleeping, &Troop::Alerted, &Troop::IgnoreCollision, &Troop::StopIgnoreCollision,
                   &Troop::Launch>();
}

void Troop::Init() {
  Gretchin::Init();
  SetPose("idle" + std::string(ToString(idleType)));
  if (sleepEffect) sleepEffect->SetActive(IsAsleep());
  PlaceWoodBlock();
}

// A sleeper leans on it. It belongs to his floor.
void Troop::PlaceWoodBlock() {
  SceneObject* block = Object().Find("WoodBlock");
  if (!block || !IsAsleep()) return;
  block->SetParent(Object().Parent());
  block->SetActive(true);
  for (Collider* each : Object().GetAll<Collider>()) each->Ignore(*block->Get<Collider>());
}

void Troop::EnemyUpdate() {
  Gretchin::EnemyUpdate();
  if (isDead || !InPose("looseFooting")) return;
  balanceTimer += Time::Delta();
  if (balanceTimer > longestStruggle) Die({});
}

bool Troop::IsOffBalance() const { return InPose("falling") || InPose("looseFooting") || InPose("jump"); }

void Troop::Alert() {
  if (WakeUp()) PlayWondering(alertSound);
}

void Troop::OnAlert() {
  if (!IsOffBalance()) SetPose(IsAsleep() ? "alertFromSleep" : "alert");
}

void Troop::Alerted() {
  if (isDead || IsOffBalance()) return;
  Interrupt();
  Attack();
}

void Troop::Respawn() {
  isAlerted = true;
  anim->Play("Base Layer.Respawn");
  Invoke(&Troop::Alerted, respawnTime);
}

void Troop::Interrupt() { attack.Stop(); }

void Troop::Celebrate() {
  if (IsOffBalance()) return;
  Interrupt();
  SetPose("victory");
}

// Whoever is held where he stands can't leap out of the flames.
void Troop::Burn() {
  if (Get<Body>()->MovedBySolver())
    Invoke(&Troop::Jump, jumpFromFireDelay);
  else
    Die({});
}

// --- Losing the ground

void Troop::LooseFooting() {
  SetPose("looseFooting");
  Interrupt();
}

void Troop::FreeFall() {
  SetPose("falling");
  Interrupt();
  Scream();
}

void Troop::Jump() {
  if (isDead) return;
  SetPose("jump");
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
  PlaySound(fallSound);
}

void Troop::SetLimbsSolid(bool solid) {
  for (const Body* limb : figure->Limbs())
    for (Collider* each : limb->Colliders()) each->SetTrigger(!solid);
}

void Troop::OnChildCollision(const Contact& contact) {
  if (isDead || !contact.other) return;
  if (IsKnockedDown(contact)) {
    Die({});
    ComeApartOnce();
  } else if (contact.other->tag == Tags::Ground && IsOffBalance()) {
    Get<Body>()->SetVelocity({});
    Die({});
  }
}

// --- Death

void Troop::Die(const DamageArgs& hit) {
  if (isDead) return;
  attack.Stop();
  StopIgnoreCollision();
  PlayLastCry(deathSound);
  FallApart(hit);
  DropWeapons();
}

}  // namespace quill
