#include "game/play/enemies/jellies/jelly_enemy.h"

#include <utility>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/physics/soft_body.h"
#include "engine/render/soft_sprite.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/enemies/body_part.h"
#include "game/play/enemies/jellies/jumping_jelly.h"
#include "game/play/enemies/undead/saw_controller.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

COMPONENT(JellyEnemy);

void JellyEnemy::Describe(Type<JellyEnemy>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&JellyEnemy::jellyType, &JellyEnemy::explosion>();
  type.AddPoses({"idle", "alert", "victory"});
}

void JellyEnemy::Init() {
  EnemyController::Init();
  softBody = Get<SoftBody>();
  blood = FromString<Blood>(ToString(jellyType));
  const auto saws = LevelProgression::Instance()->InCurrentStage<SawController>();
  for (const Ref<Body>& each : softBody->Bodies()) {
    each->Object().Add<BodyPart>();
    for (SawController* saw : saws) saw->IgnoreCollisionWith(*each->Get<Collider>());
  }
}

Body& JellyEnemy::Bone(int number) const { return *softBody->Bodies().at(number); }

void JellyEnemy::AddForce(Bones bones, Vec2 speed) {
  for (const int each : bones) Bone(each).SetVelocity(Bone(each).Velocity() + speed);
}

void JellyEnemy::AddJiggleForce(Bones bones, double factor) {
  for (const int each : bones)
    AddForce({each}, (Object().Position() - Bone(each).Object().Position()) * factor);
}

// --- Its face

void JellyEnemy::Appear() {
  for (const char* each : {"Face", "InvertedFace"}) {
    SceneObject& face = *Object().Find(std::string("Figure/Bone0/") + each);
    const Vec2 size = face.LocalScale();
    face.SetLocalScale({});
    Tween::Scale(face, size, 0.3).After(0.2).With(Ease::OutSine);
  }
}

void JellyEnemy::InvertFace(bool inverted) {
  Object().Find("Figure/Bone0/Face")->SetActive(!inverted);
  Object().Find("Figure/Bone0/InvertedFace")->SetActive(inverted);
  anim = GetInChildren<Animator>();
}

void JellyEnemy::OnAlert() {
  SetPose("alert");
  alert.Raise();
}

// A jelly stays alerted after a victory, so the postman's respawn only ends its celebration.
void JellyEnemy::Alert() {
  if (!WakeUp() && !isDead && std::exchange(isWinning, false)) SetPose("alert");
}

void JellyEnemy::Celebrate() { SetPose("victory"); }

// --- Hits

HitResult JellyEnemy::DamageEnemy(const DamageArgs& hit) {
  constexpr double pause = 1;
  const bool isSwallowed = hit.CustomData.IsOneOf({Tags::BilliardBall, Tags::MinigunBullet});
  if (!isSwallowed && hit.Type != KillerType::CannonBall) return EnemyController::DamageEnemy(hit);
  if (Time::Now() >= silentUntil) {
    silentUntil = Time::Now() + pause;
    anim->SetTrigger("hit");
    PlaySound("JellyHit"_sound);
  }
  if (!isSwallowed) return HitResult::ThrownBack;
  Assets::Instantiate("SawBlood" + std::string(ToString(*blood)) + "Small",
                      {.position = hit.Point, .angle = (Object().Position() - hit.Point).Angle()});
  return HitResult::Swallowed;
}

void JellyEnemy::OnChildCollision(const Contact& contact) {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (isDead || !player || !contact.other || contact.other->tag != Tags::Player1) return;
  player->ReceiveDamage(playerDamageMain, Object().Position(), this);
  Die({});
}

void JellyEnemy::Burn() {
  constexpr double burningTime = 2;
  constexpr Color charred{0.1f, 0.1f, 0.1f, 0.7f};
  Tween::Tint(*GetInChildren<SoftSprite>(), charred, burningTime);
  Invoke(&JellyEnemy::PoisonDamage, burningTime);
}

EnemyController::Parts JellyEnemy::PartsForParticles() const {
  Parts parts;
  for (const Ref<Body>& each : softBody->Bodies()) parts.push_back(each->Object());
  return parts;
}

// --- Death

void JellyEnemy::PlayDeath(const DamageArgs&) {
  isDead = true;
  Burst(0.8);
  PlaySound(endsFight ? "JellyBossDeath"_sound : "JellyDeath"_sound);
  if (endsFight) {
    LevelEvents::bossDied.Raise();
    KillHoppingJellies();
  }
  Object().SetActive(false);
  Object().Destroy();
  enemyDied.Raise();
}

void JellyEnemy::KillHoppingJellies() {
  for (JumpingJelly* each : World::FindAll<JumpingJelly>()) each->Die({});
}

void JellyEnemy::Burst(double size) {
  constexpr double reach = 5;
  const Vec2 center = Object().Position();
  if (SceneObject* burst = Assets::Instantiate(explosion, {.position = center}))
    burst->SetLocalScale({size, size});
  Collider* found[10];
  for (const Collider* each :
       Physics::InCircle(center, reach, found, {.layers = Layer::allGround, .triggers = false}))
    JellyStain::Leave(jellyType, *each, center, 2);
}

}  // namespace quill
