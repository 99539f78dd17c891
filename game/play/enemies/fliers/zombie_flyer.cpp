#include "game/play/enemies/fliers/zombie_flyer.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/play/enemies/fliers/balloon.h"
#include "game/play/enemies/undead/torn_limbs.h"

namespace quill {

COMPONENT(ZombieFlyer);

namespace {

constexpr double burningTime = 1;  // seconds in flames before it dies
constexpr int colors = 3;

}  // namespace

void ZombieFlyer::Describe(Type<ZombieFlyer>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddFields<&ZombieFlyer::zombieType, &ZombieFlyer::cruise, &ZombieFlyer::below>();
  type.AddPoses({"Fly_A", "Fly_B", "Fly_C", "Fly_D", "Fly_E", "Fly_F", "freeFall"});
}

void ZombieFlyer::Init() {
  LimbedEnemy::Init();
  const char letter = static_cast<char>('A' + static_cast<int>(zombieType));
  SetPose(std::string("Fly_") + letter);
  anim->Advance(0);  // the rope is measured in this pose
  anim->speed = Random::Range(0.9, 1.1);
  currentBalloon = figure->Part("balloon")->Find(std::string("Balloon ") + letter)->Get<Balloon>();
  currentBalloon->Setup(Random::cosmetic.Range(0, colors));
  currentBalloon->lost.Add(this, &ZombieFlyer::BalloonBlown);
  cruise.SetFlyArea(*Object().Find("FlyArea")->Get<PolygonCollider>());
  FlyToNextPlace();
}

void ZombieFlyer::FlyToNextPlace() {
  cruise.FlyStraightToNextPlace(Object(), [this] { FlyToNextPlace(); });
}

// --- Falling and death

void ZombieFlyer::BalloonBlown() {
  currentBalloon = nullptr;
  if (isDead) return;
  Tween::KillAll(Object());
  SetPose("freeFall");
  PlaySound("Enemy_Falling"_sound);
  Object().SetLayer(Layer::holder);
  Get<Body>()->SetKind(BodyType::Dynamic);
  below->SetActive(true);
}

void ZombieFlyer::OnTrigger(const Trigger& trigger) {
  auto* victim = trigger.other ? trigger.other->GetInParents<EnemyController>() : nullptr;
  if (!isDead && victim && victim != this)
    Strike(*victim, {.Point = trigger.other->Position(), .From = Object().Position()});
}

void ZombieFlyer::OnContact(const Contact&) {
  if (InPose("freeFall")) Die({});
}

void ZombieFlyer::OnChildCollision(const Contact& contact) {
  if (!isDead && contact.other && IsKnockedDown(contact)) Die({});
}

void ZombieFlyer::Burn() { Invoke(&ZombieFlyer::PoisonDamage, burningTime); }

void ZombieFlyer::PlayDeath(const DamageArgs& hit) {
  below->SetActive(false);
  PlayDeathCry("Enemy_Death"_sound);
  PlayRagdollDeath(hit);
  if (currentBalloon) currentBalloon->LetGoBalloon();
}

// The limb by which the zombie hung from its balloon may fly away with the balloon.
void ZombieFlyer::ComeApart() {
  const char* held = zombieType == ZombieFlyerType::TypeA   ? "forearmN"
                     : zombieType == ZombieFlyerType::TypeC ? "shinN"
                                                            : "";
  TearLimbsOff(*figure, held);
  if (SceneObject* limb = figure->Part(held); limb && currentBalloon)
    currentBalloon->TieLimb(*limb->Get<Body>());
}

}  // namespace quill
