#include "game/play/player/pets/fighters.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/hits/damage_args.h"
#include "game/play/hits/shelter.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/structures/metal_barricade.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(Duck);
COMPONENT(Frog);
COMPONENT(Reaper);

namespace {

// Range of the shotgun, measured to the enemy's middle. The middle of a large enemy that strikes the postman
// may be more than 11 units away.
constexpr double closeRange = 12;

}  // namespace

// --- The duck

void Duck::Describe(Type<Duck>& type) {
  type.InheritFrom<PetController>();
  type.AddClipMethods<&Duck::TakeAim, &Duck::Fire, &Duck::PistolSound, &Duck::ShotgunSound>();
}

void Duck::OnStart() {
  PetController::OnStart();
  LevelEvents::enemyKilled.Add(this, &Duck::CheckEnemies);
}

std::vector<Ref<Enemy>> Duck::Enemies() {
  const LevelProgression* level = LevelProgression::Instance();
  if (!level || level->switchingStage > 0) return {};
  auto enemies = level->GetAliveEnemies();
  std::erase_if(enemies, [](const Ref<Enemy>& each) { return !each->Object().ActiveInHierarchy(); });
  return enemies;
}

bool Duck::Sees(const Enemy& enemy) const {
  constexpr std::uint32_t solid = Layer::allGround | Layers::Mask(Layer::Default);
  const Vec2 eyes = Object().Position() + Vec2{0, 1.5}, goal = enemy.Middle();
  const auto isWall = [](const Physics::Hit& each) {
    const SceneObject& thing = each.Object();
    return thing.tag == Tags::Ground || thing.GetInParents<Barricade>() ||
           thing.GetInParents<MetalDestructible>();
  };
  Physics::Hit found[20];
  return std::ranges::none_of(Physics::LineAll(eyes, goal, found, {.layers = solid, .triggers = false}),
                              isWall) &&
         !Shelter::Protects(goal, eyes);
}

void Duck::CheckEnemies() {
  if (!isShown) return;
  const auto left = Enemies();
  if (left.size() == 1 && PlayerDynamicHolder::LivingPlayer() && Sees(*left[0])) Draw(*left[0]);
}

void Duck::OnFrame() {
  PetController::OnFrame();
  if (!isShown || Time::Now() < nextSearchTime || !PlayerDynamicHolder::LivingPlayer()) return;
  for (const Ref<Enemy>& each : Enemies())
    if (Distance(each->Middle(), Object().Position()) < closeRange) {
      anim->SetTrigger("SecondaryFire");
      return Draw(*each);
    }
}

void Duck::Draw(Enemy& target) {
  constexpr double pause = 2;
  nextSearchTime = Time::Now() + pause;
  targetEnemy = target;
  anim->SetTrigger("TakeAim");
}

void Duck::TakeAim() {
  if (!targetEnemy) return Shoot();  // she only puts the gun away after a shot

  constexpr double level = 0.5;  // animator's "Aim": 0 is straight up, 0.5 horizontal
  const double angle = (targetEnemy->Middle() - Object().Position()).Angle();
  Tween::Value(&Object(), level, std::clamp((90 - angle) / 180, 0.0, 1.0), 0.2, [this](double aim) {
    anim->SetFloat("Aim", aim);
  }).Then([this] { Shoot(); });
}

void Duck::Shoot() { anim->SetTrigger("Fire"); }

void Duck::Fire() {
  if (targetEnemy && !targetEnemy->isDead)
    Strike(targetEnemy->Object(),
           {.Point = targetEnemy->Middle(), .From = Object().Position(), .ByPet = true});
}

void Duck::Bang(const SoundName& sound) const {
  constexpr double barrel = 0.8;
  PlaySound(sound);
  const SceneObject& gun = *GetInChildren<Figure>()->Part("gun");
  Assets::Instantiate("PetShot"_template, {.position = gun.Position() + gun.Forward() * barrel});
}

// --- The frog

void Frog::Describe(Type<Frog>& type) {
  type.InheritFrom<PetController>();
  type.AddFields<&Frog::coolDown, &Frog::projectilesForReward>();
  type.AddChildReferences<&Frog::tongue, &Frog::tip, &Frog::morsel>();
}

void Frog::OnTrigger(const Trigger& touch) {
  if (!touch.other || !touch.otherCollider || hunt.Running() || Time::Now() < readyAt) return;
  const Tag tag = touch.other->tag;
  const Body* body = touch.otherCollider->AttachedBody();
  if (!body || (tag != Tags::Arrow && tag != Tags::cannonBall && tag != Tags::Rocket)) return;
  prey = body->Object();
  hunt = Start(&Frog::Hunt);
}

// The prey is a shot. An arrow that sticks in the postman no longer has a Body.
bool Frog::IsPreyComing() const {
  const Body* body = prey ? prey->Get<Body>() : nullptr;
  return body && Dot(body->Velocity(), Object().Position() - prey->Position()) > 0;
}

// Starts the catch when the shot comes near, but early enough to meet it in front of the postman.
Routine Frog::Hunt() {
  constexpr double reach = 12, lead = 0.28;  // `lead`: seconds until the tongue reaches the shot
  co_await Until([this] {
    return !IsPreyComing() ||
           Distance(prey->Position(), Object().Position()) < reach + lead * prey->Get<Body>()->Speed();
  });
  if (!IsPreyComing()) co_return;
  readyAt = Time::Now() + coolDown;
  StartSkill();
  PlaySound("FrogTongueLaunch"_sound);
}

Vec2 Frog::Mouth() const { return GetInChildren<Figure>()->Part("tongue")->Position(); }

// Moves the tongue to where the shot will be when the tongue gets there, and back with the shot.
Routine Frog::Catch() {
  constexpr double reachTime = 0.1;
  if (!IsPreyComing()) co_return;
  const Vec2 meeting = prey->Position() + prey->Get<Body>()->Velocity() * reachTime;
  tip->SetPosition(Mouth());
  morsel->sprite = nullptr;
  for (const Ref<SceneObject>& each : {tongue, tip}) each->SetActive(true);
  co_await Tween::Move(*tip, meeting, reachTime);
  if (prey) Swallow();
  co_await Tween::Move(*tip, Mouth(), reachTime);
  for (const Ref<SceneObject>& each : {tongue, tip}) each->SetActive(false);
}

void Frog::OnLateFrame() {
  if (!tip->ActiveSelf()) return;
  const Vec2 mouth = Mouth(), offset = tip->Position() - mouth;
  tongue->SetPosition(mouth);
  tongue->SetAngle(offset.Angle());
  tongue->SetLocalScale({offset.Length(), 1});
}

void Frog::Swallow() {
  if (const auto* shot = prey->GetInChildren<SpriteRenderer>()) {
    morsel->sprite = shot->sprite;
    morsel->Object().SetAngle(shot->Object().Angle());
  }
  prey->Destroy();
  PlaySound("FrogTongueHit"_sound);
  GiveReward();
}

Weapon& Frog::Rewarded() { return *PlayerProgress::Instance()->weaponsManager.ItemById(0); }

void Frog::GiveReward() {
  if (++projectilesEaten % projectilesForReward == 0) GiveShots(Rewarded(), 1);
}

bool Frog::CanHelpWithoutAmmo() const {
  const PlayerController* player = PlayerDynamicHolder::Player();
  return player && player->loadout->Has(Rewarded());
}

// --- The reaper

void Reaper::OnStart() {
  PetController::OnStart();
  LevelEvents::hpChanged.Add(this, &Reaper::CheckEnemy);
}

void Reaper::CheckEnemy(Component* attacker) {
  constexpr double chargeTime = 1.3;
  if (!attacker || target) return;
  const Enemy* enemy = attacker->GetInParents<Enemy>();
  if (enemy && enemy->isDead) return;
  target = enemy ? enemy->Object() : attacker->Object();
  const Vec2 from = Object().Position();
  if (!returnFlight.Playing()) startPos = from;  // a reaper that was flying home keeps the old start position
  anim->SetTrigger("ActivateSkill2");
  returnFlight.Kill();
  // Follows the target, since many keep moving during the charge.
  Tween::Value(&Object(), 0, 1, chargeTime, [this, from](double progress) {
    if (!target) return;
    const auto* prey = target->Get<Enemy>();
    Object().SetPosition(Lerp(from, prey ? prey->Middle() : target->Position(), progress));
  }).With(Ease::InBack);
}

void Reaper::ActivateSkill() {
  if (!target || !Attack(*target)) return ReturnToPlayer();
  const Vec2 place = Object().Position();
  PlaySound("ReaperSkill"_sound);
  Assets::Instantiate("ReaperSlash"_template, {.position = place});
  DestroyPet();
}

// Compares the health of enemies before and after the hit: shields may block it, and some enemies ignore hits
// while they are covered.
bool Reaper::Attack(SceneObject& victim) const {
  const auto* enemy = victim.Get<Enemy>();
  const int health = enemy ? enemy->Health() : 1;
  const HitResult answer = Strike(victim, {.BalkDamage = DamageArgs::damageThatBreaksAll,
                                           .Point = Object().Position(),
                                           .From = startPos,
                                           .ByPet = true});
  return enemy ? enemy->Health() < health : answer != HitResult::Ignored;
}

void Reaper::ReturnToPlayer() {
  target = nullptr;
  anim->SetTrigger("EndSkill");
  returnFlight = Tween::Move(Object(), startPos, 2).With(Ease::OutBack);
}

}  // namespace quill
