#include "game/play/enemies/jellies/jelly_boss.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_progression.h"
#include "game/play/level/preload_template.h"

namespace quill {

COMPONENT(JellyBoss);

namespace {

constexpr double leapForce = 30, leapPause = 3;

}  // namespace

void JellyBoss::Describe(Type<JellyBoss>& type) {
  type.InheritFrom<ShootingJelly>();
  type.AddFields<&JellyBoss::next, &JellyBoss::splitBelow, &JellyBoss::spitsTwice, &JellyBoss::hopper,
                 &JellyBoss::forwardDirection, &JellyBoss::backDirection>();
  type.AddOptionalChildReferences<&JellyBoss::shootingPosition, &JellyBoss::jellySpawnPosition>();
}

void JellyBoss::Init() {
  ShootingJelly::Init();
  PreloadTemplate("JumpingJelly"_template);
  initialHp = wounds->Health();
  if (shootingPosition) shootingPositionX = shootingPosition->Position().x;
  if (jellySpawnPosition) spawnPositionX = jellySpawnPosition->Position().x;
}

void JellyBoss::OnAlert() {
  ShootingJelly::OnAlert();
  Start(&JellyBoss::JumpToPosition);
}

// --- Moving and shooting

Routine JellyBoss::Leap(double crouch, Vec2 direction) {
  constexpr double crouchTime = 0.2;
  AddForce(spittingSide, Vec2{direction.x < 0 ? 0.5 : -0.5, -0.5} * crouch);
  co_await Seconds(crouchTime);
  AddForce(all, direction * leapForce);
  PlaySound("JellyBossJump"_sound);
  co_await Seconds(leapPause);
}

Routine JellyBoss::JumpToPosition() {
  constexpr double crouch = 40;
  co_await Seconds(1);
  while (!isAboutToSplit && Object().Position().x > shootingPositionX)
    co_await Leap(crouch, forwardDirection);
  if (isAboutToSplit) co_return;
  isInPosition = true;
  Bone(0).Freeze(true, false, true);
}

bool JellyBoss::MayShoot() const { return isInPosition && !wounds->IsInvulnerable(); }

void JellyBoss::Shoot() {
  ShootingJelly::Shoot();
  if (!spitsTwice) return;
  constexpr double higher = 7;
  LobAim second = launch;  // always misses
  second.hitProbabilities = {0};
  second.sizeOfShootingParabola += higher;
  second.Shoot(Bone(8).Object().Position(), playerDamageMain, *this);
}

// --- Hits

HitResult JellyBoss::DamageEnemy(const DamageArgs& hit) {
  return isGodMode ? HitResult::Stopped : ShootingJelly::DamageEnemy(hit);
}

void JellyBoss::Burn() {
  if (!isGodMode) EnemyController::Burn();
}

void JellyBoss::Hurt(const DamageArgs& hit) {
  Assets::Instantiate("SawBloodGreen"_template,
                      {.position = hit.Point, .angle = (hit.Point - Object().Position()).Angle()});
  PlaySound("JellyBossDamaged"_sound);
  SplitIfDue();
}

void JellyBoss::PlayDeath(const DamageArgs& hit) {
  ShootingJelly::PlayDeath(hit);
  KillHoppingJellies();
}

// --- Splitting

void JellyBoss::SplitIfDue() {
  const int health = wounds->Health();
  if (isAboutToSplit || (health > 1 && health >= splitBelow * initialHp)) return;
  isAboutToSplit = true;
  Start(&JellyBoss::Split);
}

Routine JellyBoss::Split() {
  constexpr double crouch = 40, shudder = 50, minWay = 1;
  isInPosition = false;
  Bone(0).Freeze(false, false, true);
  for (bool hasMoved = true; hasMoved && Object().Position().x < spawnPositionX;) {
    const double from = Object().Position().x;
    co_await Leap(crouch, backDirection);
    hasMoved = Object().Position().x > from + minWay;  // if not, the way is blocked and the jelly splits here
  }

  isGodMode = true;
  PlaySound("JellyBossSplit"_sound);
  for (const double pause : {0.3, 0.2, 0.2, 0.1}) {
    AddForce(spittingSide, {0, -shudder});
    co_await Seconds(pause);
  }
  ThrowHoppingJelly();
  ReduceBoss();
}

void JellyBoss::ThrowHoppingJelly() {
  constexpr double force = 200;
  SceneObject* made = Assets::Instantiate(
      "JumpingJelly"_template,
      {.position = Bone(8).Object().Position() + Vec2{-0.5, 1}, .parent = Object().Parent()});
  if (!made) return;
  auto& jelly = *made->Get<JumpingJelly>();
  LevelProgression::Instance()->AddEnemy(jelly);
  jelly.leaps = hopper;
  jelly.AddForce({0}, forwardDirection * force);
  jelly.ForceAlert();
}

void JellyBoss::ReduceBoss() {
  LevelProgression& level = *LevelProgression::Instance();
  SceneObject* made =
      Assets::Instantiate(next, {.position = Object().Position(), .parent = Object().Parent()});
  if (!made) return;
  auto& jelly = *made->Get<ShootingJelly>();
  level.RespawnEnemy(*this, jelly);
  if (auto* boss = made->Get<JellyBoss>()) {
    made->Get<Wounds>()->TakeOverHealth(*wounds);
    boss->initialHp = initialHp;
    boss->shootingPositionX = shootingPositionX;
    boss->spawnPositionX = spawnPositionX;
    boss->ForceAlert();
    boss->SplitIfDue();
  } else {
    jelly.endsFight = level.IsBossStage();
    jelly.ForceAlert();
  }
  Object().SetActive(false);
  Object().Destroy();
}

}  // namespace quill
