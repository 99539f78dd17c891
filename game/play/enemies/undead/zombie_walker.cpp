#include "game/play/enemies/undead/zombie_walker.h"

#include <cmath>
#include <utility>
#include <vector>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/enemies/attack_player_trigger.h"
#include "game/play/enemies/undead/torn_limbs.h"

namespace quill {

COMPONENT(ZombieWalker);

namespace {

constexpr double runFactor = 6;     // speed factor once the ram is gone
constexpr double burningTime = 1;   // seconds in flames before it takes damage
constexpr double clipSpeed = 1.33;  // walking speed at which the walk clip plays at normal speed

}  // namespace

struct ZombieWalker::Look {
  std::vector<const char*> idles;
  const char *alert, *walk, *attack;
  const char* crest;  // sprite of the object that sticks in the zombie's head
};

const ZombieWalker::Look& ZombieWalker::LookForType() const {
  static const Look styles[] = {
      {{"idle1", "idle5"}, "alert1", "walk1", "attack1", "crest"},
      {{"idle2"}, "alert1", "walk2", "attack1", "crest-2"},
      {{"idle3"}, "alert1", "walk3", "attack2", "crest-3"},
      {{"idle4"}, "alert1", "walk4", "attack2", "crest-4"},
      {{"idle6", "idle7", "idle8"}, "alert2", "walk5", "attack3", "crest"},
  };
  return styles[static_cast<int>(zombieType)];
}

void ZombieWalker::Describe(Type<ZombieWalker>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddFields<&ZombieWalker::zombieType, &ZombieWalker::levelState, &ZombieWalker::speed,
                 &ZombieWalker::delayPartolTime, &ZombieWalker::leftObstacle, &ZombieWalker::rightObstacle,
                 &ZombieWalker::triggers>();
  type.AddPoses({"idle", "alert", "walk", "attack", "run", "pushRam", "looseFooting"});
  type.AddClipMethods<&ZombieWalker::Alerted, &ZombieWalker::DamagePlayer, &ZombieWalker::PushRam>();
}

void ZombieWalker::Init() {
  LimbedEnemy::Init();
  figure->Part("crest")->Get<SpriteRenderer>()->sprite =
      Sprites::Find(figure->art + "/" + LookForType().crest);
  if (zombieType == ZombieType::Crawling) speed /= 2;
  anim->SetFloat("walkSpeed", speed / clipSpeed);
  Rest();
  ram = GetInParents<IRam>();
  if (ram) Get<Body>()->SetKind(BodyType::Kinematic);
  if (levelState == ZombieGoal::Patrol) Face(Random::Value() < 0.5 ? -1 : 1);
  triggers->SetActive(!ram && levelState != ZombieGoal::Patrol);
}

void ZombieWalker::Rest() {
  Halt();
  const std::vector<const char*>& idles = LookForType().idles;
  SetPose(RandomValue(idles));
}

// --- Waking up

void ZombieWalker::OnAlert() {
  PlayAlertCry("Zombie_Alert"_sound);
  if (InPose("looseFooting")) return;
  SetPose(LookForType().alert);
  if (levelState != ZombieGoal::Patrol) Face(-1);
  // The trigger may still be set from the attack that killed the postman.
  if (auto* reach = triggers->GetInChildren<AttackPlayerTrigger>(true)) reach->isTriggered = false;
}

void ZombieWalker::Alerted() {
  if (isDead || !InPose("alert")) return;
  if (levelState == ZombieGoal::InPosition) {
    Rest();
    return SetLayer(Layer::enemy);
  }
  SetPose(ram ? "pushRam" : WalkingPose());
  SetLayer(Layer::walkingEnemy);
}

void ZombieWalker::Celebrate() {
  if (ram) ram->StopMoving();
  if (!InPose("looseFooting")) Rest();
}

// --- Walking

const char* ZombieWalker::WalkingPose() const { return isRamAbandoned ? "run" : LookForType().walk; }

void ZombieWalker::EnemyFixedUpdate() {
  if (isDead) return;
  if (InPose("walk") || InPose("run"))
    Walk();
  else if (IsStuck() && InPose("idle") && !isWinning)
    PushObstacle();
}

void ZombieWalker::Walk() {
  if (HasPassedPatrolLimit())
    StartWhileAlive(TurnAround());
  else if (!WalkForward(InPose("run") ? speed * runFactor : speed))
    Rest();
}

// Pushes against an obstacle from time to time, and walks on once it gives way.
void ZombieWalker::PushObstacle() {
  constexpr double pause = 2, push = 0.4;
  if (std::fmod(Time::Now(), pause) < push && WalkForward(speed)) SetPose(WalkingPose());
}

bool ZombieWalker::HasPassedPatrolLimit() const {
  const SceneObject* mark = Facing() < 0 ? leftObstacle.Get() : rightObstacle.Get();
  return levelState == ZombieGoal::Patrol && mark &&
         (Object().Position().x - mark->Position().x) * Facing() > 0;
}

Routine ZombieWalker::TurnAround() {
  Rest();
  co_await Seconds(delayPartolTime);
  if (isWinning || !InPose("idle")) co_return;
  Face(-Facing());
  SetPose(LookForType().walk);
}

void ZombieWalker::AttackPlayer() {
  if (isDead || InPose("looseFooting")) return;
  Halt();
  SetPose(LookForType().attack);
}

void ZombieWalker::DamagePlayer() {
  if (!StrikePlayer("ZombieAttack"_sound, Middle()) && !isDead) Rest();
}

// --- The ram

void ZombieWalker::PushRam() {
  if (ram) ram->StartMoving();
}

void ZombieWalker::AbandonRam(bool) {
  if (!std::exchange(ram, nullptr)) return;
  isRamAbandoned = true;
  Object().SetParent(nullptr);
  Get<Body>()->SetKind(BodyType::Dynamic);
  triggers->SetActive(true);
  if (!isAlerted)
    Alert();
  else if (!InPose("alert"))
    SetPose("run");
}

// --- Falling and death

void ZombieWalker::LooseFooting() {
  if (isDead || InPose("looseFooting")) return;
  SetPose("looseFooting");
  PlaySound("ZombieFalling"_sound);
}

void ZombieWalker::OnChildCollision(const Contact& contact) {
  if (isDead || !contact.other) return;
  if (IsKnockedDown(contact)) {
    Die({.From = contact.points.empty() ? contact.other->Position() : contact.points.front()});
  } else if (contact.other->tag == Tags::Ground && InPose("looseFooting")) {
    Get<Body>()->SetVelocity({});
    PlaySound("ZombieFallLanding"_sound);
    Die({});
  }
}

void ZombieWalker::Burn() {
  hasProtection = false;
  Invoke(&ZombieWalker::PoisonDamage, burningTime);
}

// The ram's shields don't protect against poison.
void ZombieWalker::PoisonDamage() {
  hasProtection = false;
  LimbedEnemy::PoisonDamage();
}

void ZombieWalker::PlayDeath(const DamageArgs& hit) {
  if (std::exchange(ram, nullptr)) Object().SetParent(nullptr);
  triggers->SetActive(false);
  PlayDeathCry("ZombieDeath"_sound);
  PlayRagdollDeath(hit);
}

void ZombieWalker::ComeApart() { TearLimbsOff(*figure); }

}  // namespace quill
