#include "game/play/enemies/enemy_controller.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/enemies/wounds.h"
#include "game/play/hits/alert.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/ui/sound/hum.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

namespace {

constexpr double lowest = -50;       // an enemy below this y has fallen out of the level
constexpr double listenDelay = 0.5;  // seconds; the start of the level must not wake enemies
constexpr int burningTicks = 50, poisonTicks = 15;
constexpr double burningTick = 0.1, poisonTick = 0.3;  // seconds
constexpr int flashes = 2;          // number of flashes of the body and the skeleton after a hit
constexpr double halfFlash = 0.25;  // seconds; faster flashes are unsafe for photosensitive players
constexpr double poisonSpread = 0.5;
constexpr double poisonDelay = 1;
constexpr double soulDelay = 1.2, removalDelay = 7, fadeTime = 0.4;

void SetColor(const std::vector<Ref<SceneObject>>& parts, const Color& color) {
  for (const Ref<SceneObject>& each : parts)
    if (auto* picture = each ? each->Get<SpriteRenderer>() : nullptr) picture->color = color;
}

// Some parts have a sprite only at times, such as the exclamation mark of the alert.
bool IsVisible(const SceneObject& part) {
  const auto* picture = part.Get<SpriteRenderer>();
  return part.ActiveInHierarchy() && (!picture || picture->sprite);
}

}  // namespace

void EnemyController::Describe(Type<EnemyController>& type) {
  type.AddFields<&EnemyController::isOutOfScreen, &EnemyController::CenterOfBody, &EnemyController::blood,
                 &EnemyController::playerDamageMain, &EnemyController::playerDamageSecondary,
                 &EnemyController::minMissShots, &EnemyController::maxMissShots,
                 &EnemyController::sleepEffect>();
}

void EnemyController::Init() {
  anim = GetInChildren<Animator>();
  wounds = Get<Wounds>();
  const auto* figure = GetInChildren<Figure>();
  if (!CenterOfBody && figure) CenterOfBody = figure->Part("chest");
  const LevelProgression& level = *LevelProgression::Instance();
  missShots =
      Random::Range(minMissShots.value_or(level.minMissShots), maxMissShots.value_or(level.maxMissShots) + 1);
  Invoke(&EnemyController::AttachAlertListeners, listenDelay);
}

void EnemyController::OnPhysicsStep() {
  if (IsInited) EnemyFixedUpdate();
}

void EnemyController::OnFrame() {
  if (IsInited) EnemyUpdate();
}

void EnemyController::OnLateFrame() {
  if (IsInited) EnemyLateUpdate();
}

void EnemyController::EnemyUpdate() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (isDead || !player || !player->isDead || isWinning) return;
  isWinning = true;
  if (sleepEffect) sleepEffect->SetActive(false);
  Celebrate();
  if (!StaysAlert()) isAlerted = false;  // so that the respawned postman alerts it again
}

void EnemyController::EnemyLateUpdate() {
  if (isDead || Object().Position().y >= lowest) return;
  CountAsDead();
  Object().Destroy();
}

// --- Alerts

void EnemyController::AttachAlertListeners() {
  LevelEvents::attackedCastleEvent.Add(this, &EnemyController::Alert);
  LevelEvents::respawnPlayer.Add(this, &EnemyController::Alert);
}

bool EnemyController::WakeUp() {
  if (isDead || isAlerted) return false;
  isAlerted = true;
  isWinning = false;
  missCounter = 1;
  if (sleepEffect) sleepEffect->SetActive(false);
  if (wounds) wounds->Show();
  OnAlert();
  return true;
}

void EnemyController::ReAlert() {
  if (isWinning) SetPose("idle");  // false if the postman has respawned meanwhile
}

RoutineHandle EnemyController::StartWhileAlive(Routine routine) {
  std::erase_if(lifelongRoutines, [](const RoutineHandle& each) { return !each.Running(); });
  return lifelongRoutines.emplace_back(Start(std::move(routine)));
}

bool EnemyController::StrikePlayer(const SoundName& sound, Vec2 from) {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player || isDead) return false;
  PlaySound(sound);
  player->ReceiveDamage(playerDamageMain, from, this);
  return !player->isDead;
}

// The random delay keeps sleepers from snoring in unison.
void EnemyController::Sleeping() { Invoke(&EnemyController::SleepSound, Random::cosmetic.Range(0.1, 1.0)); }

void EnemyController::SleepSound() {
  if (!isDead && IsAsleep()) PlaySound("Enemy_Sleeps"_sound);
}

// --- Hits

int EnemyController::Health() const { return wounds ? wounds->Health() : Enemy::Health(); }

// Enemies with `Wounds` ignore friendly fire.
HitResult EnemyController::Damage(const DamageArgs& hit) {
  if (isDead || !IsInited || hit.BossDamage == 0) return HitResult::Ignored;
  if (wounds && hit.Type == KillerType::NoEnemyDmg) return HitResult::Ignored;
  if (hit.Type == KillerType::CannonBall) PlaySound("Cannon_Enemy_Hit"_sound);
  if (hit.Type == KillerType::Poison) {
    if (!isPoisoned) GetPoisoned();
    return HitResult::FliesOn;
  }
  return DamageEnemy(hit);
}

HitResult EnemyController::DamageEnemy(const DamageArgs& hit) {
  if (!wounds || !wounds->IsInvulnerable()) {
    if (wounds) wounds->CountDamageForInvulnerability(hit.BossDamage);
    ReceiveDamage(hit);
  }
  return isDead ? HitResult::FliesOn : HitResult::Stopped;
}

void EnemyController::ReceiveDamage(const DamageArgs& hit) {
  if (isDead) return;
  if (!wounds || !wounds->TakeDamage(hit.BossDamage)) return Die(hit);
  FlashSkeleton(hit.Bones);
  Hurt(hit);
  Start(&EnemyController::Blink);
}

// Makes the body flash for as long as further hits are ignored. Parts torn off meanwhile stop flashing too.
Routine EnemyController::Blink() {
  const Material glare{Shader::Flash, 0.4f, {1, 1, 1, 1}};
  for (int i = 0; i < flashes && !isDead; ++i) {
    std::vector<Ref<SpriteRenderer>> glaring;
    for (SpriteRenderer* each : Object().GetAllInChildren<SpriteRenderer>(true))
      if (each->material == Material{} && IsPartOfBody(each->Object())) {
        each->material = glare;
        glaring.push_back(each);
      }
    co_await Seconds(halfFlash);
    for (const Ref<SpriteRenderer>& each : glaring)
      if (each && each->material == glare) each->material = {};
    co_await Seconds(halfFlash);
  }
}

void EnemyController::Die(const DamageArgs& hit) {
  if (isDead) return;
  for (RoutineHandle& each : lifelongRoutines) each.Stop();
  Tween::KillAll(Object());
  for (Hum* each : Object().GetAll<Hum>()) each->SetEnabled(false);
  PlayDeath(hit);
}

void EnemyController::Perish() {
  Invoke(&EnemyController::GetSoul, soulDelay);
  Start(&EnemyController::FadeAway);
  CountAsDead();
}

void EnemyController::CountAsDead() {
  isDead = true;
  if (sleepEffect) sleepEffect->SetActive(false);
  if (wounds) wounds->LoseAllHealth();
  enemyDied.Raise();
}

void EnemyController::GetSoul() { Assets::Instantiate("Soul"_template, {.position = Middle()}); }

Routine EnemyController::FadeAway() {
  co_await Seconds(removalDelay - fadeTime);
  std::vector<Ref<SpriteRenderer>> pictures;
  for (SpriteRenderer* each : Object().GetAllInChildren<SpriteRenderer>()) pictures.push_back(each);
  for (double left = fadeTime; left > 0; left -= Time::Delta()) {
    for (const Ref<SpriteRenderer>& each : pictures)
      if (each) each->color.a = static_cast<float>(left / fadeTime);
    co_await NextFrame();
  }
  Object().Destroy();
}

// --- Fire, poison and lightning

// The flames go out when the figure disappears, for example when a wizard teleports.
void EnemyController::OnChildParticleHit(SceneObject&) {
  if (isDead || isOnFire) return;
  isOnFire = true;
  AlertEnemies(Object().Position());
  Start(GetBurningParticles(PartsForParticles(), anim ? &anim->Object() : nullptr));
  Burn();
}

void EnemyController::Burn() { ReceiveDamage({.Point = Middle()}); }

void EnemyController::GetPoisoned() {
  Start(GetPoisonParticles(PartsForParticles()));
  Invoke(&EnemyController::PoisonDamage, poisonDelay);
}

void EnemyController::PoisonDamage() { Damage({.Point = Middle()}); }

Routine EnemyController::GetBurningParticles(Parts parts, Ref<SceneObject> burning) {
  isOnFire = true;
  const bool mayGoOut = burning != nullptr;
  for (int i = 0; i < burningTicks; ++i) {
    co_await Seconds(burningTick);
    if (mayGoOut && !(burning && burning->ActiveSelf())) break;
    for (const Ref<SceneObject>& each : parts)
      if (each && IsVisible(*each)) ParticleEmitter::BurnEnemy(each->Position());
  }
  isOnFire = false;
}

Routine EnemyController::GetPoisonParticles(Parts parts) {
  if (isPoisoned) co_return;
  isPoisoned = true;
  for (int i = 0; i < poisonTicks; ++i) {
    for (const Ref<SceneObject>& each : parts)
      if (each && IsVisible(*each))
        ParticleEmitter::PoisonEnemy(each->Position() + Random::cosmetic.PointInUnitCircle() * poisonSpread);
    co_await Seconds(poisonTick);
  }
  isPoisoned = false;
}

void EnemyController::FlashSkeleton(SkeletonType type) {
  if (type != SkeletonType::None && !isStruckByLightning) Start(Skeleton(type));
}

EnemyController::Parts EnemyController::Bones() {
  Parts bones;
  if (!anim) return bones;
  for (SceneObject* each : anim->Object().Children())
    if (SceneObject* bone = each->Find("Bones")) bones.push_back(*bone);
  return bones;
}

// Shows the skeleton and the body in turn, while the animation is paused.
Routine EnemyController::Skeleton(SkeletonType type) {
  isStruckByLightning = true;
  if (anim) anim->speed = 0;
  const Parts others = Pictures(), bones = Bones();
  SetColor(bones, type == SkeletonType::Green ? Color{0, 1, 0, 1} : Color{1, 1, 1, 1});
  for (int i = 0; i < 2 * flashes; ++i) {
    const bool show = i % 2 == 0;
    for (const Ref<SceneObject>& each : bones)
      if (each) each->SetActive(show);
    SetColor(others, show ? Color{0, 0, 0, 1} : Color{1, 1, 1, 1});
    co_await Seconds(halfFlash);
  }
  if (anim) anim->speed = 1;
  isStruckByLightning = false;
}

// --- Sounds and poses

void EnemyController::PlaySound(const SoundName& sound) const {
  SoundManager::PlayOnceAt(Object().Position(), sound);
}

void EnemyController::PlayDeathCry(const SoundName& sound) const {
  SoundManager::PlayDeathCry(Object().Position(), sound);
}

void EnemyController::PlayAlertCry(const SoundName& sound) { StartWhileAlive(CryAfterExplosion(sound)); }

// Waits until the explosion that woke the enemy has faded. By then its victims are dead: they neither cry nor
// count toward the limit of two cries.
Routine EnemyController::CryAfterExplosion(SoundName sound) {
  constexpr double explosion = 0.35, longestSurprise = 0.4;
  co_await Seconds(explosion);
  if (!SoundManager::ReserveAlertCry(Object().Position(), longestSurprise)) co_return;
  co_await Seconds(Random::cosmetic.Range(0.0, longestSurprise));
  PlaySound(sound);
}

void EnemyController::PlayImpactSound(const Contact& contact, const SoundName& sound) {
  constexpr double pause = 1;
  if (contact.other->tag == Tags::Ground || Time::Now() < lastImpactSoundTime + pause) return;
  lastImpactSoundTime = Time::Now();
  PlaySound(sound);
}

void EnemyController::SetPose(std::string_view pose) {
  if (anim) anim->SetPose(pose);
}

bool EnemyController::InPose(std::string_view pose) const { return anim && anim->InPose(pose); }

void EnemyController::Flinch(std::string_view pose, std::string_view state) {
  if (anim->IsInState(state)) anim->Play(state);
  SetPose(pose);
}

EnemyController::Parts EnemyController::Pictures() const {
  Parts parts;
  for (SpriteRenderer* each : Object().GetAllInChildren<SpriteRenderer>())
    if (IsPartOfBody(each->Object())) parts.push_back(each->Object());
  return parts;
}

bool EnemyController::IsPartOfBody(const SceneObject& child) const {
  return child.GetInParents<EnemyController>() == this;
}

}  // namespace quill
