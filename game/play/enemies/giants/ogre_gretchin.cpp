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
#include "game/play/enemies/wounds.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/structures/wreck.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(OgreGretchin);

namespace {

constexpr std::string_view guarded = "Shield";
constexpr double shieldBurnTime = 3, timeToRecover = 2.5;
constexpr Vec2 throwDirection{0.8, 0.3};
constexpr double bladeReach = 3;
constexpr double heavyFall = 8;
constexpr double toppleSpeed = 110, upright = 10;  // backwards, unless he tips over already
constexpr int droppedWeapon = -5;
constexpr double dropTime = 3;

}  // namespace

void OgreGretchin::Describe(Type<OgreGretchin>& type) {
  type.Inherit<Gretchin>();
  type.Field("levelState", &OgreGretchin::levelState);
  type.Field("speed", &OgreGretchin::speed);
  type.Field("throwForce", &OgreGretchin::throwForce);
  type.Field("swordPrefab", &OgreGretchin::swordPrefab);
  type.Field("axePrefab", &OgreGretchin::axePrefab);
  type.Field("triggers", &OgreGretchin::triggers);
  type.Poses({"idle", "idleSleeping", "alert", "walk", "attack", "victory", "throwAxe"});
  type.ClipMethod("Sleeping", &OgreGretchin::Sleeping);
  type.ClipMethod("Walk", &OgreGretchin::Walk);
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
  SetPose("idleSleeping");
}

void OgreGretchin::SetPose(std::string_view pose) {
  const std::string withDoor = std::string(pose).append(guarded);
  Gretchin::SetPose(HasShield() && anim->HasPose(withDoor) ? withDoor : pose);
}

bool OgreGretchin::InPose(std::string_view pose) const {
  return Gretchin::InPose(pose) || Gretchin::InPose(std::string(pose).append(guarded));
}

std::string OgreGretchin::Activity() const {
  std::string_view pose = anim->Pose();
  if (pose.ends_with(guarded)) pose.remove_suffix(guarded.size());
  return std::string(pose);
}

// --- Waking, walking, rejoicing

void OgreGretchin::OnAlert() {
  if (lastState.empty())
    SetPose("alert");
  else
    Invoke(&OgreGretchin::LastState, timeToRecover);
}

void OgreGretchin::Walk() {
  SetPose("idle");
  if (isThrower)
    ThrowWeapon();
  else if (levelState == GiantGoal::InPosition)
    MoveToLayer(Layer::enemy);
  else
    SetPose("walk");
}

void OgreGretchin::Celebrate() {
  lastState = IsAsleep() || InPose("alert") ? "" : Activity();
  SetPose("victory");
}

void OgreGretchin::EnemyFixedUpdate() {
  if (!isDead && InPose("walk") && !anim->IsIn("Shield Lost") && !IsStruckByLightning()) WalkOn(speed);
}

void OgreGretchin::StompSound() {
  PlaySound(AudioType::Giant_Stomp);
  const double one = figure->Part("footN")->Position().x, other = figure->Part("footF")->Position().x;
  const Vec2 landed{Facing() < 0 ? std::min(one, other) : std::max(one, other), Object().Position().y};
  AddressableUtils::Create(Pool::DustFX, {.position = landed});
}

// --- His spade

void OgreGretchin::AttackPlayer() { SetPose("attack"); }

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
  if (!IsAsleep() && !InPose("alert")) SetPose("throwAxe");
}

void OgreGretchin::BeginThrowAxe() {
  sword->SetActive(false);
  if (SceneObject* dropped =
          Assets::Instantiate(swordPrefab, {.position = sword->Position(), .angle = sword->Angle()}))
    dropped->SetActive(true);
}

void OgreGretchin::ThrowAxe() {
  const Vec2 force =
      Vec2{throwDirection.x * Facing(), throwDirection.y} * throwForce.Draw(DoesNextShotMiss());
  const SceneObject& hand = *figure->Part("axe");
  EnemyShot::Shoot(axePrefab, hand.Position(), force, playerDamageSecondary, *this, hand.Angle());
}

// --- His door

void OgreGretchin::DestroyShield(KillerType killerType) {
  if (!HasShield()) return;
  Wreck plank;
  if (killerType != KillerType::CannonBall) plank.scorch = ScorchType::Smoke;
  for (SceneObject* each : std::vector<SceneObject*>(shield->Children())) plank.Release(*each);
  PlaySound(AudioType::Wood_Destruction);
  const std::string activity = Activity();
  shield->Destroy();
  shield = nullptr;
  if (IsAsleep() || InPose("alert")) return Alert();
  anim->SetTrigger("shieldLost");
  SetPose(activity);
}

// --- Wounds

HitAnswer OgreGretchin::DamageEnemy(const DamageArgs& hit) {
  const bool counts = !wounds->IsFresh();
  const HitAnswer answer = Gretchin::DamageEnemy(hit);
  if (counts && !isDead) DestroyShield(hit.Type);
  return answer;
}

void OgreGretchin::Hurt(const DamageArgs&) {
  if (HasShield()) return;  // it bore the hit
  PlaySound(AudioType::GiantDamage);
  Splash();
}

void OgreGretchin::Burn() {
  Gretchin::Burn();
  if (isDead || !HasShield()) return;
  Start(GetBurningParticles({shield}));
  Invoke(&OgreGretchin::BurnShield, shieldBurnTime);
}

void OgreGretchin::BurnShield() {
  if (!HasShield()) return;
  ReceiveDamage({});
  if (!isDead) DestroyShield(KillerType::Regular);
}

// --- Death

void OgreGretchin::Die(const DamageArgs&) {
  if (isDead) return;
  if (triggers) triggers->SetActive(false);
  PlaySound(AudioType::Giant_Death);
  FallApart({});
  if (std::abs(SignedAngle(Object().Angle())) < upright) Swing(Object().Position(), toppleSpeed * Facing());
  MoveToLayer(Layer::deadBody);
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
