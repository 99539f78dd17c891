#include "game/play/enemies/soldier.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/base/tags.h"
#include "game/play/enemies/enemy_dynamic_holder.h"
#include "game/play/enemies/loose_hat.h"

namespace quill {

namespace {

constexpr double longestStruggle = 2;
constexpr double jumpFromFireDelay = 0.5;
constexpr double respawnTime = 0.5;
constexpr Vec2 leap{100, 100};

}  // namespace

void Soldier::Describe(Type<Soldier>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddFields<&Soldier::idleType, &Soldier::alertSound, &Soldier::fallSound, &Soldier::deathSound>();
  type.AddPoses({"idle", "alert", "victory", "falling", "looseFooting", "jump"});
  for (const EnumName& each : NamesOf(SoldierIdle{})) type.AddOptionalPoses({"idle" + each.name});
  type.AddClipMethods<&Soldier::Sleeping, &Soldier::Alerted, &Soldier::IgnoreCollision,
                      &Soldier::StopIgnoreCollision, &Soldier::Launch>();
}

void Soldier::Init() {
  LimbedEnemy::Init();
  SetPose("idle" + std::string(ToString(idleType)));
  if (sleepEffect) sleepEffect->SetActive(IsAsleep());
  PlaceBlockToLeanOn();
  if (SceneObject* hat = figure->Part("helmet"); hat && hat->Get<SpriteRenderer>()) hat->Add<LooseHat>();
}

// A sleeping soldier leans on this block. The block becomes part of the floor, so it stays there.
void Soldier::PlaceBlockToLeanOn() {
  SceneObject* block = Object().Find("WoodBlock");
  if (!block || !IsAsleep()) return;
  block->SetParent(Object().Parent());
  block->SetActive(true);
  for (Collider* each : Object().GetAll<Collider>()) each->Ignore(*block->Get<Collider>());
}

void Soldier::EnemyUpdate() {
  LimbedEnemy::EnemyUpdate();
  if (isDead || !InPose("looseFooting")) return;
  balanceTimer += Time::Delta();
  if (balanceTimer > longestStruggle) Die({});
}

bool Soldier::IsOffBalance() const { return InPose("falling") || InPose("looseFooting") || InPose("jump"); }

void Soldier::Alert() {
  if (WakeUp()) PlayAlertCry(alertSound);
}

void Soldier::OnAlert() {
  if (!IsOffBalance()) SetPose(IsAsleep() ? "alertFromSleep" : "alert");
}

void Soldier::Alerted() {
  if (isDead || IsOffBalance()) return;
  Interrupt();
  attack = StartWhileAlive(Attack());
}

void Soldier::Respawn() {
  isAlerted = true;
  anim->Play("Base Layer.Respawn");
  Invoke(&Soldier::Alerted, respawnTime);
}

void Soldier::Interrupt() { attack.Stop(); }

void Soldier::Celebrate() {
  if (IsOffBalance()) return;
  Interrupt();
  SetPose("victory");
}

// A soldier that is held in place can't jump out of the flames, so it dies at once.
void Soldier::Burn() {
  if (Get<Body>()->IsMovedBySolver())
    Invoke(&Soldier::Jump, jumpFromFireDelay);
  else
    Die({});
}

// --- Losing its footing

void Soldier::LooseFooting() {
  SetPose("looseFooting");
  Interrupt();
}

void Soldier::FreeFall() {
  SetPose("falling");
  Interrupt();
  Scream();
}

void Soldier::Jump() {
  if (isDead) return;
  SetPose("jump");
  if (auto* holder = GetInParents<EnemyDynamicHolder>()) holder->isJumping = true;
  Interrupt();
}

// Jumps toward the side to which the soldier is tipping.
void Soldier::Launch() {
  if (Object().Up().x > 0) Face(1);
  Body& holder = *Get<Body>();
  holder.SetVelocity({});
  holder.AddImpulse({leap.x * Facing(), leap.y});
  Scream();
}

void Soldier::Scream() {
  if (isDead || freeFallSound) return;
  freeFallSound = true;
  PlaySound(fallSound);
}

void Soldier::SetLimbsSolid(bool solid) {
  for (const Body* limb : figure->Limbs())
    for (Collider* each : limb->Colliders()) each->SetTrigger(!solid);
}

void Soldier::OnChildCollision(const Contact& contact) {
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

void Soldier::PlayDeath(const DamageArgs& hit) {
  StopIgnoreCollision();
  PlayDeathCry(deathSound);
  PlayRagdollDeath(hit);
  DropWeapons();
}

}  // namespace quill
