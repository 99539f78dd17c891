#include "game/play/enemies/soldiers/gretchin_swordsman.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/enemies/attack_player_trigger.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/level/level_events.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/shots/projectile.h"
#include "game/profile/progress/played_level.h"
#include "game/ui/sound/hum.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(GretchinSwordsman);

namespace {

constexpr double longestRunDelay = 0.3;
constexpr double scaredDelay = 0.2;
constexpr int swordPutAway = -1000, swordInHand = 900, droppedWeapon = -5;
constexpr Vec2 throwDirection{0.7, 0.3};
// Distance from the hand at which a spear starts. If it started closer, its rear end would get stuck in the
// ground.
constexpr double ahead = 2;
constexpr double dropTime = 8;

}  // namespace

void GretchinSwordsman::Describe(Type<GretchinSwordsman>& type) {
  type.InheritFrom<Soldier>();
  type.AddFields<&GretchinSwordsman::levelState, &GretchinSwordsman::obstacle,
                 &GretchinSwordsman::disableScaredAnimation, &GretchinSwordsman::speed,
                 &GretchinSwordsman::throwForce, &GretchinSwordsman::spearPrefab,
                 &GretchinSwordsman::swordVariants, &GretchinSwordsman::triggers>();
  type.AddPoses({"run", "attack", "pullSpear", "throwSpear", "scared", "idleTalking", "pushRam"});
  type.AddClipMethods<
      &GretchinSwordsman::Talking, &GretchinSwordsman::PushRam, &GretchinSwordsman::DamagePlayer,
      &GretchinSwordsman::RepeatAttack, &GretchinSwordsman::HideSword, &GretchinSwordsman::ThrowSpear,
      &GretchinSwordsman::Throw, &GretchinSwordsman::SpawnWeapon, &GretchinSwordsman::ShowWeapon>();
}

void GretchinSwordsman::Init() {
  Soldier::Init();
  sword = figure->Part("sword");
  spear = figure->Part("spear");
  if (!swordVariants.empty())
    sword->Get<SpriteRenderer>()->sprite = Sprites::Find(RandomValue(swordVariants));
  if (IsSkeleton()) {
    rattling = &Object().Add<Hum>();
    rattling->sound = "SkeletonRunning"_sound;
  }
  anim->SetBool("isTalking", InPose("idleTalking"));
  if (!PlayedLevel::Current().IsTower())
    LevelEvents::shotFired.Add(this, &GretchinSwordsman::ListenProjectile);
  ram = GetInParents<IRam>();
  if (!ram) return;
  Get<Body>()->SetKind(BodyType::Kinematic);
  triggers->SetActive(false);
}

// --- Waking up

void GretchinSwordsman::OnAlert() {
  Soldier::OnAlert();
  Face(-1);
  // The trigger may still be set from the attack that killed the postman.
  if (triggers)
    if (auto* reach = triggers->GetInChildren<AttackPlayerTrigger>()) reach->isTriggered = false;
}

Routine GretchinSwordsman::Attack() {
  const bool isCarried = Get<Body>()->Kind() == BodyType::Kinematic;  // by a raft
  if (ram)
    SetPose("pushRam");
  else if (isThrower || isCarried)
    ThrowWeapon();
  else if (levelState == SwordsmanGoal::InPosition)
    Cower();
  else
    co_await Run();
}

// The random delay keeps a group from starting all at once.
Routine GretchinSwordsman::Run() {
  co_await Seconds(Random::Range(0.0, longestRunDelay));
  SetPose("run");
  if (levelState == SwordsmanGoal::RunToPosition && obstacle)
    Face(obstacle->Position().x - Object().Position().x);
  SetLayer(Layer::walkingEnemy);
}

void GretchinSwordsman::Cower() {
  Halt();
  SetPose("scared");
  SetLayer(Layer::enemy);
}

void GretchinSwordsman::EnemyUpdate() {
  Soldier::EnemyUpdate();
  if (rattling) rattling->SetEnabled(!isDead && InPose("run"));
  if (Time::IsStopped() && talkingSound) talkingSound->Object().Destroy();
}

// --- The ram

void GretchinSwordsman::PushRam() {
  if (ram) ram->StartMoving();
}

void GretchinSwordsman::AbandonRam(bool throwWeapon) {
  if (!std::exchange(ram, nullptr)) return;
  Object().SetParent(nullptr);
  Get<Body>()->SetKind(BodyType::Dynamic);
  triggers->SetActive(true);
  if (throwWeapon) ThrowWeapon();
  if (!isAlerted)
    Alert();
  else if (InPose("pushRam"))
    Alerted();
}

// The ram's shields don't protect against a nuke.
HitResult GretchinSwordsman::DamageEnemy(const DamageArgs& hit) {
  if (ram && hit.Type == KillerType::Nuke) hasProtection = false;
  return Soldier::DamageEnemy(hit);
}

void GretchinSwordsman::Celebrate() {
  Soldier::Celebrate();
  if (ram) ram->StopMoving();
}

// The ram's shields don't protect against poison.
void GretchinSwordsman::PoisonDamage() {
  hasProtection = false;
  Soldier::PoisonDamage();
}

// --- Running

// Without an `obstacle` to run to, the swordsman has arrived already.
bool GretchinSwordsman::HasReachedPosition() const {
  return levelState == SwordsmanGoal::RunToPosition &&
         (!obstacle || (Object().Position().x - obstacle->Position().x) * Facing() > 0);
}

void GretchinSwordsman::EnemyFixedUpdate() {
  if (isDead || !InPose("run")) return;
  if (HasReachedPosition())
    Cower();
  else if (!WalkForward(speed))
    ThrowWeapon();
}

// --- Fear of the player's shots

void GretchinSwordsman::ListenProjectile(Weapon*, Projectile* projectile) {
  constexpr double beamTime = 0.6;
  if (disableScaredAnimation || isDead || !isAlerted) return;
  Invoke(&GretchinSwordsman::ScaredSound, scaredDelay);
  anim->SetBool("playerShoots", true);
  if (projectile)
    projectile->projectileDisabled.Add(this, &GretchinSwordsman::OnPlayerShotEnded);
  else
    Invoke(&GretchinSwordsman::OnPlayerShotEnded, beamTime);
}

void GretchinSwordsman::OnPlayerShotEnded() { anim->SetBool("playerShoots", false); }

void GretchinSwordsman::ScaredSound() {
  if (!isDead && !isThrower && !IsSkeleton() && Object().ActiveInHierarchy()) SoundManager::PlayScaredSound();
}

// Switches between talking and pausing at random, independently of the other soldiers.
void GretchinSwordsman::Talking() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (!anim->GetBool("isTalking") || isAlerted || isDead || !player || player->isDead) return;
  if (Random::Value() < 0.5) {
    SetPose("idle");
    return;
  }
  SetPose(InPose("idleTalking1") ? "idleTalking2" : "idleTalking1");
  talkingSound = SoundManager::PlayOnce("Enemy_Talking"_sound);
}

// --- Sword

void GretchinSwordsman::AttackPlayer() {
  if (isDead || IsOffBalance()) return;
  Halt();
  SetPose("attack");
}

void GretchinSwordsman::DamagePlayer() {
  if (StrikePlayer("Player_Impact"_sound, sword->Position())) RepeatAttack();
}

void GretchinSwordsman::RepeatAttack() {
  if (InPose("attack")) SetPose(InPose("attack1") ? "attack2" : "attack1");
}

// --- Spears

void GretchinSwordsman::ThrowWeapon() {
  isThrower = true;
  if (!isAlerted || isDead || IsOffBalance()) return;
  GiveUpWalking();
  SetPose("pullSpear");
  SetLayer(Layer::enemy);
}

void GretchinSwordsman::HideSword() {
  sword->SetActive(false);
  if (InPose("pullSpear") || InPose("idle")) SetPose("throwSpear");
}

void GretchinSwordsman::ThrowSpear() {
  const Vec2 hand = figure->Part("javelin")->Position();
  const double weight = Assets::Template(spearPrefab)->Prototype().Get<Body>()->Mass();
  // Divided by the weight, since the forces that a level sets are impulses.
  const Vec2 line = Vec2{throwDirection.x * Facing(), throwDirection.y} / weight;
  const Vec2 velocity = throwForce.Velocity(spearPrefab, hand, line, DecideWhetherShotMisses(), ahead);
  const Vec2 free = hand + velocity.Normalized() * ahead;
  EnemyShot::Shoot(spearPrefab, free, velocity, playerDamageSecondary, *this);
  PlaySound("Spear_Throw"_sound);
}

void GretchinSwordsman::Throw() {
  if (InPose("throwSpear")) SetPose("idle");
}

void GretchinSwordsman::SpawnWeapon() {
  sword->SetActive(true);
  sword->Get<SpriteRenderer>()->order = swordPutAway;
}

void GretchinSwordsman::ShowWeapon() { sword->Get<SpriteRenderer>()->order = swordInHand; }

void GretchinSwordsman::DropWeapons() {
  if (std::exchange(ram, nullptr)) Object().SetParent(nullptr);
  if (triggers) triggers->SetActive(false);
  // The diver has a second blade, the cook a pot.
  for (SceneObject* thing : {sword.Get(), figure->Part("sword2"), spear.Get(), figure->Object().Find("Pot")})
    if (thing && thing->ActiveSelf()) Drop(*thing, 2, droppedWeapon, dropTime);
}

}  // namespace quill
