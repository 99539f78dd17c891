#include "game/play/structures/barricade.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/structures/building_material.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/footing.h"
#include "game/play/structures/wreck.h"

namespace quill {

namespace {

constexpr double hardImpact = 6;        // units per second
constexpr double impactRadius = 0.2;    // radius of the hole that an impact makes
constexpr double bareGroundDamage = 2;  // damage by contact with an object without a body
constexpr double massOfStaticBodies = 10;
constexpr double smokeFrom = 2.3, fireFrom = 4;  // minimum radius of a hole for trails of smoke or fire

}  // namespace

void Barricade::OnCreate() {
  rb = Get<Body>();
  explodable = Get<Explodable>();
  isKinematic = rb && rb->Kind() == BodyType::Kinematic;
}

// Lets the piece fall when the ground that holds it is shot away.
void Barricade::OnEnable() {
  const SceneObject* parent = Object().Parent();
  const bool isCarried = parent && parent->GetInParents<Body>();  // for example planks of a battering ram
  if (isKinematic && !isCarried)
    Start(WatchGroundBelow(Get<Collider>(), [this] { rb->SetKind(BodyType::Dynamic); }));
  for (HingeJoint* each : Object().GetAll<HingeJoint>())
    if (!each->ConnectedBody())
      Start(WatchHangingPoint(Object().ToWorld(each->Anchor()), [this, hook = Ref(each)] {
        if (hook) hook->SetEnabled(false);
        rb->Wake();
      }));
}

void Barricade::SetReceivedDamage(double damage) {
  if (damage > 0) damageReceived = damage;
}

HitResult Barricade::Damage(const DamageArgs& hit) {
  if (hit.BalkDamage <= 0) return HitResult::Ignored;
  if (hit.Blast) return TakeBlast(hit);
  disableParticles = true;
  scorch = hit.Scorch;
  DamageOrBreak(hit.BalkDamage, hit.Point, hit.HoleRadius);
  return damageReceived > MaxLifePoints() ? HitResult::FliesOn : HitResult::Stopped;
}

void Barricade::DamageOrBreak(double damage, Vec2 position, double radius) {
  AddDamage(damage);
  CheckDamage(position, radius);
  CheckKinematic();
}

HitResult Barricade::TakeBlast(const DamageArgs& hit) {
  constexpr int splinters = 7;
  constexpr double nibble = 0.2;
  const Destruction& blast = *hit.Blast;
  const bool onlyWears = Object().tag == Tags::Metal && hit.BalkDamage < DamageArgs::damageThatBreaksAll;
  const bool shatters = !onlyWears && blast.Type == DestructionType::Damage_100_Percent;
  if (blast.Type == DestructionType::StoneOnly && Object().tag != Tags::Stone) return HitResult::Ignored;
  if (!shatters) BuildingMaterial::Of(Object()).Burst(hit.Point, splinters);

  if (onlyWears)
    DamageOrBreak(hit.BalkDamage, hit.From, blast.Radius);
  else if (!explodable)
    DamageOrBreak(DamageArgs::damageThatBreaksAll, Object().Position(), blast.Radius);
  else if (shatters)
    explodable->Explode(true, blast.Scorch, false, false);
  else if (blast.Type == DestructionType::ConeShaped)
    TearHole(hit.Point, nibble, hit);
  else
    TearHole(hit.From, blast.Radius, hit);
  return HitResult::FliesOn;
}

void Barricade::TearHole(Vec2 position, double radius, const DamageArgs& blast) {
  DamageOrBreak(blast.BalkDamage, position, radius);
}

void Barricade::OnContact(const Contact& contact) {
  if (!rb || rb->Kind() == BodyType::Static) return;
  if (contact.speed > hardImpact && IsDamagedByContacts()) TakeImpact(contact);
  CheckDamage(Object().Position(), impactRadius);
}

void Barricade::TakeImpact(const Contact& contact) {
  const Body* other = contact.otherBody.Get();
  if (!other) return AddDamage(bareGroundDamage);
  AddDamage(contact.speed * (other->Kind() == BodyType::Static ? massOfStaticBodies : other->Mass()));
  impactEffects.Show(Object(), contact);
}

void Barricade::CheckDamage(Vec2 position, double radius) {
  if (damageReceived <= MaxLifePoints() || !Object().ActiveInHierarchy()) return;
  if (explodable)
    Break(position, radius);
  else if (!Object().Children().empty())
    FallApart();
  else
    FadeAway();
}

void Barricade::Break(Vec2 position, double radius) {
  if (explodable->HasExploded()) return;
  const BuildingMaterial& material = BuildingMaterial::Of(Object());
  if (!disableParticles)
    ParticleEmitter::SmokeCluster(material.smokesWhereHit ? position : Object().Position());
  if (BreaksInHalves()) return explodable->BreakInHalves();
  const bool isScorched = scorch || (material.fragmentsSmolder && radius >= smokeFrom);
  explodable->ExplodeAtPosition(position, radius, isScorched,
                                scorch.value_or(radius >= fireFrom ? ScorchType::Fire : ScorchType::Smoke));
}

void Barricade::FallApart() {
  const BuildingMaterial& material = BuildingMaterial::Of(Object());
  const Wreck piece{.mass = material.pieceMass, .gravityScale = material.pieceGravity};
  for (SceneObject* each : std::vector<SceneObject*>(Object().Children())) piece.Release(*each);
  Object().SetActive(false);
  Object().Destroy();
}

void Barricade::FadeAway() {
  constexpr double seconds = 2;
  if (std::exchange(isFading, true)) return;
  Explodable::DissolveParticleWithShader(Object(), 0, 0, seconds, false);
  Start(&Barricade::Disintegrate);
}

Routine Barricade::Disintegrate() {
  co_await Seconds(0.4);
  for (int i = 0; i < 10; ++i) {
    BuildingMaterial::Of(Object()).EmitCrumbs(Object().Position());
    co_await Seconds(0.04);
  }
}

void Barricade::CheckKinematic() {
  constexpr double delay = 0.1;
  if (isKinematic && !IsInvokePending(&Barricade::FallUnlessOnGround))
    Invoke(&Barricade::FallUnlessOnGround, delay);
}

void Barricade::FallUnlessOnGround() {
  const Collider* collider = Get<Collider>();
  if (!rb || !collider) return;
  Collider* found[10];
  for (const Collider* each : Physics::Overlapping(*collider, found, {Layer::allGround, false}))
    if (each->Object().tag != Tags::Ground) rb->SetKind(BodyType::Dynamic);
}

}  // namespace quill
