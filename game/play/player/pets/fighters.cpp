#include "game/play/player/pets/fighters.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(Duck);
COMPONENT(Frog);
COMPONENT(Reaper);

namespace {

constexpr double closeRange = 9;  // for the duck's blunderbuss

Vec2 MiddleOf(const Foe& foe) { return (foe.CenterOfBody ? *foe.CenterOfBody : foe.Object()).Position(); }

void Fell(const Foe& foe, Vec2 from) { Strike(foe.Object(), {.Point = MiddleOf(foe), .From = from}); }

}  // namespace

// --- The duck

void Duck::Describe(Type<Duck>& type) {
  type.Inherit<PetController>();
  type.ClipMethod("TakeAim", &Duck::TakeAim);
  type.ClipMethod("Fire", &Duck::Fire);
  type.ClipMethod("PistolSound", &Duck::PistolSound);
  type.ClipMethod("ShotgunSound", &Duck::ShotgunSound);
}

void Duck::OnFrame() {
  PetController::OnFrame();
  constexpr double pause = 2;
  if (Time::Now() < nextLook || !LivingPlayer()) return;
  nextLook = Time::Now() + pause;
  targetEnemy = FindTarget();
  if (!targetEnemy) return;
  anim->SetTrigger("TakeAim");
  if (Distance(MiddleOf(*targetEnemy), Object().Position()) < closeRange) anim->SetTrigger("SecondaryFire");
}

Foe* Duck::FindTarget() const {
  constexpr Vec2 eyes{0, 1.5};
  const LevelProgression* level = LevelProgression::Instance();
  const auto enemies =
      level && level->switchingStage == 0 ? level->GetAliveEnemies() : std::vector<Ref<Foe>>();
  for (const Ref<Foe>& each : enemies) {
    const Vec2 from = Object().Position() + eyes, to = MiddleOf(*each);
    if (enemies.size() > 1 && Distance(from, to) > closeRange) continue;
    const auto first = Physics::Line(from, to, {.triggers = false});
    if (!first.collider || first.collider->Object().GetInParents<Foe>() == each.Get()) return each.Get();
  }
  return nullptr;
}

void Duck::TakeAim() {
  if (!targetEnemy) return;
  constexpr double level = 0.5;  // 0 is straight up
  const double angle = (MiddleOf(*targetEnemy) - Object().Position()).Angle();
  Tween::Value(&Object(), level, std::clamp((90 - angle) / 180, 0.0, 1.0), 0.2, [this](double aim) {
    anim->SetFloat("Aim", aim);
  }).Then([this] { Shoot(); });
}

void Duck::Shoot() { anim->SetTrigger("Fire"); }

void Duck::Fire() {
  if (targetEnemy && !targetEnemy->isDead) Fell(*targetEnemy, Object().Position());
}

// --- The frog

void Frog::Describe(Type<Frog>& type) {
  type.Inherit<PetController>();
  type.Field("coolDown", &Frog::coolDown);
  type.Field("projectilesForReward", &Frog::projectilesForReward);
}

void Frog::OnTrigger(const Trigger& touch) {
  if (!touch.other || !touch.otherCollider || Time::Now() < readyAt) return;
  const std::string& tag = touch.other->tag;
  const Body* body = touch.otherCollider->AttachedBody();
  const bool comes = body && Dot(body->Velocity(), Object().Position() - touch.other->Position()) > 0;
  if ((tag != "Arrow" && tag != "cannonBall" && tag != "Rocket") || !comes) return;
  readyAt = Time::Now() + coolDown;
  prey = body->Object();
  StartSkill();
  PlaySound(PetAudio::FrogTongueLaunch);
}

void Frog::ActivateSkill() {
  if (!prey) return;
  prey->Destroy();
  PlaySound(PetAudio::FrogTongueHit);
  PlayerController* player = LivingPlayer();
  if (++projectilesEaten % projectilesForReward != 0 || !player) return;
  auto& weapons = PlayerProgress::Instance()->weaponsManager.Items;
  const auto basic = std::ranges::find(weapons, WeaponType::BasicBazooka, &Weapon::weaponType);
  if (basic == weapons.end()) return;
  player->loadout->AddAmmo(&*basic, 1);
  LevelEvents::ammoBought.Raise(&*basic);
}

// --- The reaper

void Reaper::OnStart() {
  PetController::OnStart();
  LevelEvents::hpChanged.Add(this, &Reaper::CheckEnemy);
}

void Reaper::CheckEnemy(Component* attacker) {
  constexpr double chargeTime = 1.3;
  Foe* foe = attacker ? attacker->GetInParents<Foe>() : nullptr;
  if (!foe || foe->isDead || target) return;
  target = foe;
  startPos = Object().Position();
  anim->SetTrigger("ActivateSkill2");
  Tween::Move(Object(), MiddleOf(*foe), chargeTime).With(Ease::InBack);
}

void Reaper::ActivateSkill() {
  if (!target || target->isDead) return ReturnToPlayer();
  Fell(*target, startPos);  // from outside: a dome keeps him out
  if (!target || target->isDead) {
    PlaySound(PetAudio::ReaperSkill);
    DestroyPet();
  } else {
    ReturnToPlayer();
  }
}

void Reaper::ReturnToPlayer() {
  target = nullptr;
  anim->SetTrigger("EndSkill");
  Tween::Move(Object(), startPos, 2).With(Ease::OutBack);
}

}  // namespace quill
