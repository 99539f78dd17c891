#include "game/play/enemies/vehicles/tank.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/enemies/body_part.h"
#include "game/play/enemies/damaged_look.h"
#include "game/play/enemies/fly_apart.h"
#include "game/play/enemies/vehicles/tank_operator.h"
#include "game/play/enemies/vehicles/tank_section.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(Tank);

namespace {

constexpr double fadeTime = 1.5, frightAfter = 0.8, unprotectedAfter = 0.15;
constexpr double scorchedAfter = 1.5;
constexpr double removedAfter = 8;

}  // namespace

void Tank::Describe(Type<Tank>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&Tank::speed, &Tank::fallBackSpeed, &Tank::distanceFromPlayer, &Tank::shootCooldown,
                 &Tank::escapeDelay, &Tank::doorHP, &Tank::successor, &Tank::sections, &Tank::shell>();
  type.AddChildReference<&Tank::crew>("Operator");
  type.AddChildReferences<&Tank::exhaust, &Tank::gears, &Tank::door, &Tank::plank, &Tank::doorMetal,
                          &Tank::doorWood, &Tank::inside, &Tank::skirt, &Tank::sparks, &Tank::exhaustSmoke,
                          &Tank::baseExplosionFX>();
}

void Tank::Init() {
  EnemyController::Init();
  isOutOfScreen = true;
  start = Object().Position().x;
  initialDoorHP = doorHP;
  initialHealth = wounds->Health();
  for (Collider* each : Object().GetAllInChildren<Collider>())
    if (!each->Object().GetInParents<TankOperator>()) each->Object().Add<BodyPart>();  // so that flames hurt
  constexpr double shake = 0.2, strength = 0.1;
  Tween::ShakePosition(*exhaust, shake, {.strength = {strength, strength}, .fadesOut = false}).Repeat();
}

void Tank::OnAlert() {
  exhaustSmoke->Play();
  fight = StartWhileAlive(Fight());
}

void Tank::Celebrate() { Halt(); }

// --- Driving and shooting

Tween Tank::Roll(double to, double pace) {
  Get<Hum>()->ChangeTo("Tank_Moving"_sound);
  return Tween::MoveX(Object(), to, std::abs(to - Object().Position().x) / pace).With(Ease::Linear);
}

Routine Tank::Fight() {
  const PlayerDynamicHolder* player = PlayerDynamicHolder::Instance();
  const double stand = player->Object().Position().x + distanceFromPlayer;
  if (Object().Position().x > stand) co_await Roll(stand, speed);
  Get<Hum>()->ChangeTo("Engine_Work"_sound);
  if (!sections[0]->HasRisen())
    PlaySound(sections.size() > 1 ? "Cannons_Appear"_sound : "Cannon_Appear"_sound);
  for (const auto& each : sections) co_await each->Rise();
  hasTowerRisen = true;

  const double pause = shootCooldown / 4;  // seconds between the shots of a volley, from the top down
  while (HasIntactCannon()) {
    for (std::size_t i = sections.size(); i-- > 0;) {
      co_await Seconds(pause);
      if (!sections[i]->IsBroken() && IsInView()) sections[i]->Shoot(playerDamageMain, *this);
    }
    co_await Seconds(shootCooldown - pause * static_cast<double>(sections.size()));
  }
}

bool Tank::IsInView() const {
  const Camera* camera = Camera::Main();
  return !camera || Object().Position().x < camera->View().max.x;
}

void Tank::Halt() {
  fight.Stop();
  escape.Stop();
  Tween::KillAll(Object());
  Get<Hum>()->ChangeTo({});
}

// --- Hits

bool Tank::HasIntactCannon() const {
  return std::ranges::any_of(sections, [](const auto& each) { return !each->IsBroken(); });
}

int Tank::RemainingHealth() const {
  int sum = doorHP;
  for (const auto& each : sections) sum += each->hp;
  return sum;
}

HitResult Tank::DamageEnemy(const DamageArgs& hit) {
  if (!isAlerted || wounds->IsInvulnerable()) return HitResult::Stopped;
  wounds->CountDamageForInvulnerability();
  ApplyDamage(hit.BossDamage, hit.From.y);
  return HitResult::Stopped;
}

// Applies the damage point by point: what is left over when a section breaks goes to the next part.
void Tank::ApplyDamage(int damage, double height) {
  const int before = RemainingHealth();
  for (; damage > 0; --damage) {
    const auto struck = std::ranges::find(sections, Ref(SectionAt(height)));
    if (struck == sections.end())
      DamageDoor();
    else if (--(*struck)->hp == 0)
      for (auto each = struck; each != sections.end(); ++each) (*each)->Break();  // and all sections above it
    else
      ShowDamage((*struck)->Object());
  }
  if (const int lost = before - RemainingHealth()) wounds->TakeDamage(lost);
  if (!isOpen && (doorHP == 0 || !HasIntactCannon())) RevealOperator();
}

// Returns the highest section that starts at or below `height`. Null means the door, which is below the
// tower. If the door is gone, the lowest section is hit.
TankSection* Tank::SectionAt(double height) const {
  TankSection* section = nullptr;
  for (const Ref<TankSection>& each : sections) {
    if (!each->HasRisen() || each->IsBroken()) continue;
    if (each->Foot() <= height || (!section && doorHP == 0)) section = each.Get();
  }
  return section;
}

void Tank::DamageDoor() {
  constexpr int splinters = 20;
  if (doorHP == 0) return;
  --doorHP;
  ParticleEmitter::WoodBurst(door->Position(), splinters);
  if (doorHP == 0) return BreakDoor();
  for (const Ref<SceneObject>& each : {door, plank}) ShowDamage(*each, doorHP == 1 ? "-broken" : "-damaged");
}

void Tank::BreakDoor() {
  for (const Ref<SceneObject>& each : {door, plank}) each->SetActive(false);
  for (const Ref<SceneObject>& each : {doorMetal, doorWood}) FlyApart(*each);
  PlaySound("Wood_Destruction"_sound);
  Invoke(&Tank::RemoveProtectionOfOperator, unprotectedAfter);
}

void Tank::RemoveProtectionOfOperator() {
  if (crew) crew->hasProtection = false;
}

void Tank::Burn() { Invoke(&Tank::TakeFireDamage, scorchedAfter); }

// Fire damages the lowest section of the tower or, without a tower, the door.
void Tank::TakeFireDamage() { ApplyDamage(1, sections[0]->Foot()); }

// --- Without a door or a tower

void Tank::RevealOperator() {
  isOpen = true;
  for (const Ref<SceneObject>& each : {inside, skirt}) ShowDamage(*each);
  for (const Ref<SceneObject>& part : shell) {
    for (SpriteRenderer* each : part->GetAllInChildren<SpriteRenderer>()) Tween::Fade(*each, 0, fadeTime);
    if (auto* hull = part->Get<Collider>()) hull->SetEnabled(false);  // lets shots in
  }
  Invoke(&Tank::ScareOperator, frightAfter);
  Invoke(&Tank::StartOperatorCranking, fadeTime + escapeDelay);
}

void Tank::ScareOperator() {
  if (!isDead && crew) crew->GetScared();
}

void Tank::StartOperatorCranking() {
  if (!isDead && crew) crew->StartRotate();
}

void Tank::StartEscape() {
  if (!isDead && !escape.Running()) escape = StartWhileAlive(Escape());
}

// Leaves the view, so that the player doesn't see how a repaired tank takes its place.
Routine Tank::Escape() {
  constexpr double beyond = 0.5, gunsReach = 12;  // from the tank's middle to the left
  if (!hasTowerRisen) fight.Stop();
  Tween::KillAll(Object());
  double goal = start + beyond;
  if (const Camera* camera = Camera::Main()) goal = std::max(goal, camera->View().max.x + gunsReach);
  co_await Roll(goal, fallBackSpeed);
  ReplaceWithRepairedTank();
}

// The new tank is as strong as this one was at first, whatever its template says.
void Tank::ReplaceWithRepairedTank() {
  constexpr double backAfter = 1;
  SceneObject* object =
      Assets::Instantiate(successor, {.position = Object().Position(), .parent = Object().Parent()});
  Tank& mended = *object->Get<Tank>();
  mended.doorHP = mended.initialDoorHP = initialDoorHP;
  mended.initialHealth = initialHealth;
  mended.Get<Wounds>()->SetHealth(initialHealth);
  mended.playerDamageMain = playerDamageMain;
  mended.shootCooldown = shootCooldown;
  mended.escapeDelay = escapeDelay;
  mended.Invoke(&Tank::ForceAlert, backAfter);
  PlaySound("Tank_Repair"_sound);
  LevelProgression& level = *LevelProgression::Instance();
  level.RespawnEnemy(*this, mended);
  level.RespawnEnemy(*crew, *mended.crew);
  Object().Destroy();
}

// --- Death

void Tank::PlayDeath(const DamageArgs&) {
  Halt();
  exhaustSmoke->Stop();
  gears->Get<Animator>()->SetEnabled(false);
  Start(&Tank::FallApart);
  Object().Destroy(removedAfter);
  CountAsDead();
}

Routine Tank::FallApart() {
  constexpr double silence = 1, sparkTime = 0.2, breakTime = 0.3;
  co_await Seconds(silence);
  for (const Ref<SceneObject>& each : sparks) {
    const auto hasLost = [&](const auto& section) { return section->IsBroken() && section->spark == each; };
    if (std::ranges::any_of(sections, hasLost)) continue;
    each->GetInChildren<ParticleSystem>()->Play();
    co_await Seconds(sparkTime);
  }
  for (std::size_t i = sections.size(); i-- > 0;) {
    if (sections[i]->IsBroken()) continue;
    co_await Seconds(breakTime);
    sections[i]->Break();
  }
  PlaySound("Tank_Destroyed"_sound);
  co_await Seconds(breakTime);
  baseExplosionFX->Play();
  Tween::KillAll(*exhaust);
  FlyApart(Object());
}

}  // namespace quill
