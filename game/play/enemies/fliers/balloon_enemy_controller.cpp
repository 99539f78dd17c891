#include "game/play/enemies/fliers/balloon_enemy_controller.h"

#include <utility>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/particle_system.h"
#include "engine/time/clock.h"
#include "game/play/enemies/soldier.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/preload_template.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/wreck.h"

namespace quill {

COMPONENT(BalloonEnemyController);

namespace {

constexpr double lowestFlight = 11.5, highestFlight = 15.5;
constexpr double riderSize = 0.5;  // makes up for the platform's scale of 2
constexpr double deathDelay = 1;

// How each armor plate flies off, and the share of health below which it does.
struct Plate {
  double share;
  Vec2 push;
};
constexpr Plate plates[] = {{0.9, {-18, 6}}, {0.7, {4, 12}}, {0.45, {-24, 9}}, {0.2, {8, -4}}};

}  // namespace

void BalloonEnemyController::Seat::Describe(Type<Seat>& type) {
  type.AddFields<&Seat::prefab, &Seat::position, &Seat::rider>();
}

void BalloonEnemyController::Describe(Type<BalloonEnemyController>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&BalloonEnemyController::seats, &BalloonEnemyController::horisontalSpeed,
                 &BalloonEnemyController::verticalSpeed, &BalloonEnemyController::keepDistanceFromPlayer,
                 &BalloonEnemyController::respawnTime, &BalloonEnemyController::respawnPlatform,
                 &BalloonEnemyController::bottomPlatform, &BalloonEnemyController::ballast,
                 &BalloonEnemyController::fire, &BalloonEnemyController::balloonSprite,
                 &BalloonEnemyController::metalPlates, &BalloonEnemyController::damageParticles>();
}

void BalloonEnemyController::Init() {
  EnemyController::Init();
  health = wounds->Health();
  PreloadTemplate("BalloonExplosion"_template);
  for (const Seat& seat : seats) SetRiding(seat, true);
}

// --- Flight

void BalloonEnemyController::EnemyFixedUpdate() {
  if (isDead) return;
  const PlayerDynamicHolder* player = PlayerDynamicHolder::Instance();
  const Vec2 at = Object().Position();
  const bool isFar = player && Distance(at, player->Object().Position()) > keepDistanceFromPlayer;
  if (at.y > highestFlight) isRising = false;
  if (at.y < lowestFlight) isRising = true;
  if (fire) fire->SetActive(isRising);
  Get<Body>()->SetVelocity({isFar ? -horisontalSpeed : 0, isRising ? verticalSpeed : -verticalSpeed});
}

// --- Riders

void BalloonEnemyController::EnemyUpdate() {
  EnemyController::EnemyUpdate();
  if (isDead) return;
  if (!bottomPlatform) Drop(ballast, true);
  for (Seat& seat : seats) {
    if (seat.rider && !seat.rider->isDead) continue;
    seat.emptyFor += Time::Delta();
    if (seat.emptyFor > respawnTime) Refill(seat);
  }
}

void BalloonEnemyController::Refill(Seat& seat) {
  seat.emptyFor = 0;
  SceneObject* made = Assets::Instantiate(seat.prefab, {.parent = respawnPlatform.Get()});
  if (!made) return;
  made->SetLocalScale({riderSize, riderSize});
  made->SetPosition(seat.position->Position());
  seat.rider = made->Get<Soldier>();
  SetRiding(seat, true);
  seat.rider->Respawn();
}

// Makes the part a child of the level, since only parts of the level hurt the enemies on which they fall.
void BalloonEnemyController::Drop(Ref<SceneObject>& part, bool crumbles) {
  if (SceneObject* falling = std::exchange(part, nullptr).Get())
    Wreck{.crumbles = crumbles}.Release(*falling).Object().SetParent(Object().Parent());
}

// Riders are kinematic, so that they move with the balloon. When they become dynamic, they fall.
void BalloonEnemyController::SetRiding(const Seat& seat, bool on) {
  if (seat.rider && !seat.rider->isDead)
    seat.rider->Get<Body>()->SetKind(on ? BodyType::Kinematic : BodyType::Dynamic);
}

// --- Wounds

void BalloonEnemyController::Hurt(const DamageArgs&) {
  while (armorPlatesLost < std::ssize(plates) && wounds->Health() < plates[armorPlatesLost].share * health)
    LoseArmorPlate();
}

void BalloonEnemyController::LoseArmorPlate() {
  const Plate& plate = plates[armorPlatesLost];
  if (armorPlatesLost > 0 && armorPlatesLost <= std::ssize(damageParticles))
    damageParticles[armorPlatesLost - 1]->Play();
  SceneObject* armor = metalPlates.at(armorPlatesLost++).Get();
  if (!armor) return;
  Explode(armor->Position());
  Wreck{.push = plate.push, .spin = Random::Range(40.0, 99.0)}.Release(*armor);
}

void BalloonEnemyController::Explode(Vec2 position) const {
  Assets::Instantiate("MachineBurst"_template, {.position = position});
}

// The riders fall with their platform.
void BalloonEnemyController::PlayDeath(const DamageArgs&) {
  while (armorPlatesLost < std::ssize(plates)) LoseArmorPlate();
  Assets::Instantiate("BalloonExplosion"_template, {.position = balloonSprite->Position(), .active = true});
  Drop(respawnPlatform, false);
  Drop(ballast, true);
  for (const Seat& seat : seats) SetRiding(seat, false);
  if (auto* floor = bottomPlatform ? bottomPlatform->Get<Explodable>() : nullptr)
    floor->Explode(true, ScorchType::Smoke, false, false);
  balloonSprite->Parent()->SetActive(false);  // also hides the burner and the ropes
  Perish();
  Object().Destroy(deathDelay);
}

}  // namespace quill
