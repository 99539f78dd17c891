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
#include "game/play/level/level_events.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/shots/enemy/arrow_controller.h"
#include "game/play/shots/projectile.h"
#include "game/profile/progress/level_info.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(GretchinSwordsman);

namespace {

enum Pose {
  run = 1,
  attack = 3,
  pullSpear = 14,
  throwSpear = 15,
  talking = 17,
  idleLooking = 21,
  scared = 26
};

constexpr double longestRunDelay = 0.3;
constexpr double scaredDelay = 0.2;
constexpr int swordPutAway = -1000, swordInHand = 900, droppedWeapon = -5;
constexpr Vec2 throwDirection{0.7, 0.3};
constexpr double dropTime = 8;

}  // namespace

void GretchinSwordsman::Describe(Type<GretchinSwordsman>& type) {
  type.Inherit<Troop>();
  type.Field("idleType", &GretchinSwordsman::idleType);
  type.Field("levelState", &GretchinSwordsman::levelState);
  type.Field("obstacle", &GretchinSwordsman::obstacle);
  type.Field("disableScaredAnimation", &GretchinSwordsman::disableScaredAnimation);
  type.Field("speed", &GretchinSwordsman::speed);
  type.Field("minMissForce", &GretchinSwordsman::minMissForce);
  type.Field("maxMissForce", &GretchinSwordsman::maxMissForce);
  type.Field("minForce", &GretchinSwordsman::minForce);
  type.Field("maxForce", &GretchinSwordsman::maxForce);
  type.Field("spearPrefab", &GretchinSwordsman::spearPrefab);
  type.Field("swordVariants", &GretchinSwordsman::swordVariants);
  type.Field("triggers", &GretchinSwordsman::triggers);
  type.ClipMethod("Alerted", &GretchinSwordsman::Alerted);
  type.ClipMethod("Talking", &GretchinSwordsman::Talking);
  type.ClipMethod("DamagePlayer", &GretchinSwordsman::DamagePlayer);
  type.ClipMethod("RepeatAttack", &GretchinSwordsman::RepeatAttack);
  type.ClipMethod("HideSword", &GretchinSwordsman::HideSword);
  type.ClipMethod("ThrowSpear", &GretchinSwordsman::ThrowSpear);
  type.ClipMethod("Throw", &GretchinSwordsman::Throw);
  type.ClipMethod("SpawnWeapon", &GretchinSwordsman::SpawnWeapon);
  type.ClipMethod("ShowWeapon", &GretchinSwordsman::ShowWeapon);
}

void GretchinSwordsman::Init() {
  Troop::Init();
  sword = figure->Part("sword");
  spear = figure->Part("spear");
  runDelay = Random::Range(0.0, longestRunDelay);
  if (!swordVariants.empty())
    sword->Get<SpriteRenderer>()->sprite =
        Sprites::Find(swordVariants[Random::Range(0, static_cast<int>(swordVariants.size()))]);
  SetIdleType();
  if (!LevelInfo::IsTowerLevel) LevelEvents::shotFired.Add(this, &GretchinSwordsman::ListenProjectile);
}

void GretchinSwordsman::SetIdleType() {
  isTalking = idleType == SwordsmanIdle::Talking;
  anim->SetBool("isTalking", isTalking);
  SetPose(isTalking ? OneOf(talking, 2) : idleLooking + static_cast<int>(idleType));
}

// --- Waking

void GretchinSwordsman::OnAlert() {
  Troop::OnAlert();
  Face(-1);
  // He may have struck the player down before.
  if (triggers)
    if (auto* reach = triggers->GetInChildren<AttackPlayerTrigger>()) reach->isTriggered = false;
}

void GretchinSwordsman::Alerted() {
  if (isDead || IsOffBalance()) return;
  if (isThrower) {
    ThrowWeapon();
  } else if (levelState == SwordsmanGoal::InPosition) {
    Cower();
  } else {
    state = OneOf(run, 2);
    if (levelState == SwordsmanGoal::RunToPosition && obstacle)
      Face(obstacle->Position().x - Object().Position().x);
    SetLayer(Layer::walkingEnemy);
  }
}

void GretchinSwordsman::Cower() {
  Halt();
  state = OneOf(scared, 3);
  SetLayer(Layer::enemy);
}

void GretchinSwordsman::SetLayer(int layer) {
  MoveToLayer(layer);
  Object().SetLayer(layer);
}

void GretchinSwordsman::EnemyUpdate() {
  Troop::EnemyUpdate();
  anim->speed = IsRunning() && runDelay > 0 ? 0 : 1;
  if (Time::IsStopped() && talkingSound) talkingSound->Object().Destroy();
}

// --- Running

bool GretchinSwordsman::IsRunning() const { return state == run || state == run + 1; }

// One without a goal is there already.
bool GretchinSwordsman::HasArrived() const {
  return levelState == SwordsmanGoal::RunToPosition &&
         (!obstacle || (Object().Position().x - obstacle->Position().x) * Facing() > 0);
}

void GretchinSwordsman::EnemyFixedUpdate() {
  if (isDead || !IsRunning()) return;
  runDelay -= Time::Delta();
  if (HasArrived()) {
    Cower();
  } else if (!isWinning && runDelay <= 0) {
    Body& holder = *Get<Body>();
    holder.SetVelocity({speed * Facing(), holder.Velocity().y});
  }
}

void GretchinSwordsman::Halt() {
  Body& holder = *Get<Body>();
  holder.SetVelocity({0, holder.Velocity().y});
}

// --- Fear of the player's shots

void GretchinSwordsman::ListenProjectile(Weapon*, Projectile* projectile) {
  if (disableScaredAnimation || isDead || !isAlerted || !projectile) return;
  Invoke(&GretchinSwordsman::ScaredSound, scaredDelay);
  anim->SetBool("playerShoots", true);
  projectile->projectileDisabled.Add(this, &GretchinSwordsman::ProjectileEnded);
}

void GretchinSwordsman::ProjectileEnded() { anim->SetBool("playerShoots", false); }

void GretchinSwordsman::ScaredSound() {
  SoundManager* sounds = SoundManager::Instance();
  if (!isDead && !isThrower && Object().ActiveInHierarchy() && sounds) sounds->PlayScaredSound();
}

// Gossips take turns, each for himself.
void GretchinSwordsman::Talking() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (!isTalking || isAlerted || isDead || !player || player->isDead) return;
  if (Random::Value() < 0.5) {
    state = IdlePose();
    return;
  }
  state = state == talking ? talking + 1 : talking;
  talkingSound = SoundManager::PlayOnce(AudioType::Enemy_Talking);
}

// --- The knife

void GretchinSwordsman::AttackPlayer() {
  if (isDead || IsOffBalance()) return;
  Halt();
  state = OneOf(attack, 2);
}

void GretchinSwordsman::DamagePlayer() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player || isDead) return;
  SoundManager::PlayOnce(AudioType::Player_Impact);
  player->ReceiveDamage(playerDamageMain, sword->Position(), this);
  if (!player->isDead) RepeatAttack();
}

void GretchinSwordsman::RepeatAttack() {
  if (state == attack || state == attack + 1) state = state == attack ? attack + 1 : attack;
}

// --- The spears

void GretchinSwordsman::ThrowWeapon() {
  isThrower = true;
  if (!isAlerted || isDead || IsOffBalance()) return;
  Halt();
  state = pullSpear;
  SetLayer(Layer::enemy);
}

void GretchinSwordsman::HideSword() {
  sword->SetActive(false);
  if (state == pullSpear || state == IdlePose()) state = throwSpear;
}

void GretchinSwordsman::ThrowSpear() {
  SceneObject* shot = Assets::Instantiate(spearPrefab, {.position = figure->Part("javelin")->Position()});
  auto* controller = shot ? shot->Get<ArrowController>() : nullptr;
  if (!controller) return;
  const double force =
      DoesNextShotMiss() ? Random::Range(minMissForce, maxMissForce) : Random::Range(minForce, maxForce);
  controller->arrowDamage = playerDamageSecondary;
  controller->owner = this;
  shot->SetActive(true);
  controller->Launch(Vec2{throwDirection.x * Facing(), throwDirection.y} * force);
}

void GretchinSwordsman::Throw() {
  if (state == throwSpear) state = IdlePose();
}

void GretchinSwordsman::SpawnWeapon() {
  sword->SetActive(true);
  sword->Get<SpriteRenderer>()->order = swordPutAway;
}

void GretchinSwordsman::ShowWeapon() { sword->Get<SpriteRenderer>()->order = swordInHand; }

void GretchinSwordsman::DropWeapons() {
  if (triggers) triggers->SetActive(false);
  for (SceneObject* weapon : {sword.Get(), spear.Get()})
    if (weapon && weapon->ActiveSelf()) Drop(*weapon, 2, droppedWeapon, dropTime);
}

}  // namespace quill
