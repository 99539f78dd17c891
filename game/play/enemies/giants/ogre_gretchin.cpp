#include "game/play/enemies/giants/ogre_gretchin.h"

#include <algorithm>
#include <cmath>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/base/addressable_utils.h"
#include "game/base/layer.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/shots/enemy/sword_controller.h"
#include "game/play/structures/wreck.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(OgreGretchin);

namespace {

// Most poses come in two kinds, with the door and without.
enum Pose {
  idle = 0,
  idleSleeping = 1,
  alert = 2,
  walk = 3,
  attackNoShield = 4,
  attack = 5,
  victoryShield = 6,
  victory = 7,
  axeMode = 8,
  shieldAxethrow = 9,
  normalAxeThrow = 10,
  walkShield = 11,
  idleShield = 12,
  idleInactive = 13,
  idleShieldInactive = 14
};

constexpr int wound = 50;
constexpr double woundPause = 1, lightningTime = 1, shieldBurnTime = 3, timeToRecover = 2.5,
                 shieldLossTime = 1.3;
constexpr Vec2 throwDirection{0.8, 0.3};
constexpr double longestFlight = 6;
constexpr double bladeReach = 3;
constexpr double heavyFall = 8;
constexpr double toppleSpeed = 110, upright = 10;  // backwards, unless he tips over already
constexpr int droppedWeapon = -5;
constexpr double dropTime = 3;

}  // namespace

void OgreGretchin::Describe(Type<OgreGretchin>& type) {
  type.Inherit<Gretchin>();
  type.Field("healthPoints", &OgreGretchin::healthPoints);
  type.Field("levelState", &OgreGretchin::levelState);
  type.Field("speed", &OgreGretchin::speed);
  type.Field("minMissForce", &OgreGretchin::minMissForce);
  type.Field("maxMissForce", &OgreGretchin::maxMissForce);
  type.Field("minForce", &OgreGretchin::minForce);
  type.Field("maxForce", &OgreGretchin::maxForce);
  type.Field("swordPrefab", &OgreGretchin::swordPrefab);
  type.Field("axePrefab", &OgreGretchin::axePrefab);
  type.Field("triggers", &OgreGretchin::triggers);
  type.ClipMethod("Walk", &OgreGretchin::Walk);
  type.ClipMethod("ShieldLost", &OgreGretchin::ShieldLost);
  type.ClipMethod("DamagePlayer", &OgreGretchin::DamagePlayer);
  type.ClipMethod("BeginThrowAxe", &OgreGretchin::BeginThrowAxe);
  type.ClipMethod("ThrowAxe", &OgreGretchin::ThrowAxe);
  type.ClipMethod("StompSound", &OgreGretchin::StompSound);
}

void OgreGretchin::Init() {
  Gretchin::Init();
  shield = figure->Part("shield");
  sword = figure->Part("sword");
  if (sleepEffect) sleepEffect->SetActive(true);
  SetPose(idleSleeping);
}

// --- Waking, walking, rejoicing

bool OgreGretchin::IsAsleep() const { return state == idleSleeping; }
int OgreGretchin::IdlePose() const { return HasShield() ? idleShield : idle; }

void OgreGretchin::OnAlert() {
  ShowHearts((HasShield() ? 1 : 0) + (healthPoints + wound - 1) / wound);
  if (lastState != idle)
    Invoke(&OgreGretchin::LastState, timeToRecover);
  else
    state = alert;
}

void OgreGretchin::Walk() {
  state = IdlePose();
  if (isThrower) {
    ThrowWeapon();
  } else if (levelState == GiantGoal::InPosition) {
    state = HasShield() ? idleShieldInactive : idleInactive;
    MoveToLayer(Layer::enemy);
  } else {
    state = HasShield() ? walkShield : walk;
  }
}

void OgreGretchin::Celebrate() {
  lastState = IsAsleep() || state == alert ? idle : state;
  state = HasShield() ? victoryShield : victory;
}

void OgreGretchin::EnemyUpdate() {
  EnemyController::EnemyUpdate();
  shieldAimTimer = std::max(0.0, shieldAimTimer - Time::Delta());
}

void OgreGretchin::EnemyFixedUpdate() {
  if (isDead || (state != walk && state != walkShield) || isStruckByLighting || shieldAimTimer > 0) return;
  Body& holder = *Get<Body>();
  holder.SetVelocity({speed * Facing(), holder.Velocity().y});
}

void OgreGretchin::StompSound() {
  PlaySound(AudioType::Giant_Stomp);
  const double one = figure->Part("footN")->Position().x, other = figure->Part("footF")->Position().x;
  const Vec2 landed{Facing() < 0 ? std::min(one, other) : std::max(one, other), Object().Position().y};
  AddressableUtils::Create(Pool::DustFX, {.position = landed});
}

// --- His spade

void OgreGretchin::AttackPlayer() { state = HasShield() ? attack : attackNoShield; }

void OgreGretchin::DamagePlayer() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player || isDead) return;
  player->ReceiveDamage(playerDamageMain, sword->Position() + Vec2{bladeReach, 0}, this);
  SoundManager::PlayOnce(AudioType::Player_Impact);
  if (!player->isDead) AttackPlayer();
}

// --- His axes

// Not in his sleep.
void OgreGretchin::ThrowWeapon() {
  isThrower = true;
  if (!IsAsleep() && state != alert) SetPose(HasShield() ? shieldAxethrow : axeMode);
}

void OgreGretchin::BeginThrowAxe() {
  sword->SetActive(false);
  if (SceneObject* dropped =
          Assets::Instantiate(swordPrefab, {.position = sword->Position(), .angle = sword->Angle()}))
    dropped->SetActive(true);
  state = HasShield() ? shieldAxethrow : normalAxeThrow;
}

void OgreGretchin::ThrowAxe() {
  const SceneObject& hand = *figure->Part("axe");
  SceneObject* shot = Assets::Instantiate(axePrefab, {.position = hand.Position(), .angle = hand.Angle()});
  currentAxe = shot ? shot->Get<SwordController>() : nullptr;
  if (!currentAxe) return;
  const double force =
      DoesNextShotMiss() ? Random::Range(minMissForce, maxMissForce) : Random::Range(minForce, maxForce);
  const Vec2 direction{throwDirection.x * Facing(), throwDirection.y};
  currentAxe->swordDamage = playerDamageSecondary;
  currentAxe->Owner = this;
  shot->SetActive(true);
  currentAxe->ThrowSword(force, direction, FlightTime(hand.Position(), direction * force));
}

double OgreGretchin::FlightTime(Vec2 at, Vec2 velocity) const {
  const Physics::Filter targets{.layers = Layers::Mask(Layer::Ground) | Layers::Mask(Layer::player)};
  const Vec2 gravity = Physics::gravity * currentAxe->Get<Body>()->GravityScale();
  for (double time = 0; time < longestFlight; time += Time::physicsStep) {
    velocity += gravity * Time::physicsStep;
    at += velocity * Time::physicsStep;
    if (Physics::FirstAtPoint(at, targets)) return time;
  }
  return 0;
}

// --- His door

void OgreGretchin::DestroyShield(KillerType killerType) {
  if (!HasShield()) return;
  Wreck plank;
  if (killerType != KillerType::CannonBall) plank.scorch = ScorchType::Smoke;
  for (SceneObject* each : std::vector<SceneObject*>(shield->Children())) plank.Release(*each);
  PlaySound(AudioType::Wood_Destruction);
  shield->Destroy();
  shield = nullptr;
  if (isAlerted) LoseHeart();
  if (IsAsleep() || state == alert) {
    Alert();
    return;
  }
  shieldAimTimer = shieldLossTime;
  anim->SetTrigger("shieldLost");
  if (state == victory) state = walk;
}

void OgreGretchin::ShieldLost() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (player && player->isDead)
    state = victory;
  else if (state == shieldAxethrow)
    state = normalAxeThrow;
  else if (state == walkShield)
    state = walk;
}

// --- Wounds

HitAnswer OgreGretchin::DamageEnemy(const DamageArgs& hit) {
  if (!canReceiveDamage) return HitAnswer::Stopped;
  for (int strikes = std::max(1, hit.BossDamage); strikes > 0 && !isDead; --strikes) {
    if (HasShield()) {
      DestroyShield(hit.Type);
      StrikeByLightning(hit.Bones);
    } else {
      ReceiveDamage(wound, hit.Bones);
    }
  }
  canReceiveDamage = false;
  Invoke(&OgreGretchin::ResetDamage, woundPause);
  return isDead ? HitAnswer::FliesOn : HitAnswer::Stopped;
}

void OgreGretchin::ReceiveDamage(int damage, SkeletonType skeletonType) {
  if (isDead) return;
  healthPoints = std::max(0, healthPoints - damage);
  StrikeByLightning(skeletonType);
  if (healthPoints == 0) {
    Die({}, {}, false, {});
  } else if (healthPoints <= wound) {
    PlaySound(AudioType::GiantDamage);
    Splash();
    LoseHeart();
  }
}

void OgreGretchin::StrikeByLightning(SkeletonType skeletonType) {
  if (skeletonType == SkeletonType::None || isStruckByLighting) return;
  isStruckByLighting = true;
  anim->speed = 0;
  ShowBones(skeletonType);
  Invoke(&OgreGretchin::ResetLightning, lightningTime);
}

void OgreGretchin::ResetLightning() {
  anim->speed = 1;
  isStruckByLighting = false;
}

void OgreGretchin::Burn() {
  ReceiveDamage(wound, SkeletonType::None);
  if (isDead || !HasShield()) return;
  Start(GetBurningParticles({shield}));
  Invoke(&OgreGretchin::BurnShield, shieldBurnTime);
}

void OgreGretchin::BurnShield() {
  if (!isDead) DestroyShield(KillerType::Regular);
}

void OgreGretchin::PoisonDamage() { ReceiveDamage(wound, SkeletonType::None); }

// --- Death

void OgreGretchin::Die(Vec2, Vec2, bool, SkeletonType) {
  if (isDead) return;
  LoseAllHearts();
  if (triggers) triggers->SetActive(false);
  PlaySound(AudioType::Giant_Death);
  FallApart({}, SkeletonType::None);
  if (std::abs(SignedAngle(Object().Angle())) < upright) Swing(Object().Position(), toppleSpeed * Facing());
  MoveToLayer(Layer::deadBody);
  if (currentAxe && !currentAxe->HasCollided()) {
    std::vector<Ref<Body>> limbs;
    for (Body* limb : figure->Limbs()) limbs.push_back(limb);
    currentAxe->IgnoreCollisionsWith(limbs);
  }
  Invoke(&OgreGretchin::DropShieldAndSword, Random::Range(0.1, 0.3));
}

// The earth shakes when he lands.
void OgreGretchin::OnChildCollision(const Contact& contact) {
  if (!isDead || hasFallen || contact.speed < heavyFall || !contact.other || contact.other->tag != "Ground")
    return;
  hasFallen = true;
  StompSound();
  if (CameraController* camera = CameraController::Instance()) camera->ShakeCamera();
  if (!contact.points.empty()) ParticleEmitter::GetGroundParticle(*contact.other, contact.points[0], 90);
}

void OgreGretchin::DropShieldAndSword() {
  if (sword && sword->ActiveSelf()) Drop(*sword, 8, droppedWeapon, dropTime);
  if (shield) Drop(*shield, 10, droppedWeapon, dropTime);
}

}  // namespace quill
