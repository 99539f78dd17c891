#include "game/play/enemies/giants/giant_wizard_controller.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/enemies/soldiers/thrower.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_progression.h"
#include "game/play/level/preload_template.h"

namespace quill {

COMPONENT(GiantWizardController);

namespace {

struct Garment {
  const char* part;
  const char* picture;
};
constexpr Garment summonersClothes[]{{"hat", "hat-summoner"}, {"chest", "trunk-summoner"}};
constexpr Garment dragonsClothes[]{{"hat", "hat-dragon"},    {"chest", "trunk-dragon"},
                                   {"hips", "waist-dragon"}, {"beard", "beard-dragon"},
                                   {"armN", "arm-dragon"},   {"armF", "arm-dragon"}};

constexpr int dragonsHealth = 10;

}  // namespace

void GiantWizardController::Describe(Type<GiantWizardController>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddFields<&GiantWizardController::wizardType, &GiantWizardController::positions,
                 &GiantWizardController::minShootDelay, &GiantWizardController::maxShootDelay,
                 &GiantWizardController::launch, &GiantWizardController::enemiesForSpawning,
                 &GiantWizardController::spawnedEnemiesHitProbabilities>();
  type.AddChildReferences<&GiantWizardController::shootFX, &GiantWizardController::teleportFX,
                          &GiantWizardController::despawnFX>();
  type.AddPoses({"idle", "alert", "shoot", "teleport", "spawn", "perish", "victory"});
  type.AddClipMethods<&GiantWizardController::Alerted, &GiantWizardController::Shoot,
                      &GiantWizardController::TeleportOut, &GiantWizardController::SpawnDragon,
                      &GiantWizardController::RemoveWizard>();
}

void GiantWizardController::Init() {
  LimbedEnemy::Init();
  if (wizardType == WizardType::Dragon) {
    wounds->SetHealth(dragonsHealth);
    PreloadTemplate("DemonDragon"_template);
  }
  ChooseClothesForType();
}

void GiantWizardController::ChooseClothesForType() {
  const auto putOn = [this](const auto& clothes) {
    for (const Garment& each : clothes)
      figure->Part(each.part)->Get<SpriteRenderer>()->sprite =
          Sprites::Find(figure->art + "/" + each.picture);
  };
  if (wizardType == WizardType::EnemySpawning) putOn(summonersClothes);
  if (wizardType == WizardType::Dragon) putOn(dragonsClothes);
  figure->Part("flame")->SetActive(wizardType != WizardType::Teleporting);
}

// --- Attack

void GiantWizardController::OnAlert() {
  launch.shotCount = 1;
  SetPose("alert");
  PlaySound("Enemy_Alert"_sound);
}

void GiantWizardController::Alerted() {
  if (isAlerted) Rest();
}

// The first hit turns a dragon wizard into the dragon. From then on, the wizard does nothing else.
bool GiantWizardController::IsTurningIntoDragon() const {
  return wizardType == WizardType::Dragon && isWounded;
}

void GiantWizardController::Rest() {
  if (IsTurningIntoDragon()) return;
  if (isWinning) return SetPose("victory");
  SetPose("idle");
  CancelInvoke(&GiantWizardController::TakeAim);
  Invoke(&GiantWizardController::TakeAim, Random::Range(minShootDelay, maxShootDelay));
}

void GiantWizardController::Shoot() {
  if (IsTurningIntoDragon()) return;
  using enum LobAim::Landing;
  constexpr double higher = 7;
  const Vec2 muzzle = shootFX->Object().Position();
  launch.Shoot(muzzle, playerDamageMain, *this);
  if (isWounded) {
    LobAim second = launch;
    second.sizeOfShootingParabola += higher;
    second.Shoot(muzzle, playerDamageMain, *this, Random::Range(0, 2) == 0 ? Short : Far);
  }
  shootFX->Play();
  PlaySound("FireballShoot"_sound);
  Rest();
}

void GiantWizardController::Celebrate() {
  if (!isAlerted || InPose("perish")) return;
  CancelInvoke(&GiantWizardController::TakeAim);
  SetPose("victory");
}

// --- Wounds

bool GiantWizardController::IsInvisible() const { return !figure->Object().ActiveSelf(); }

HitResult GiantWizardController::DamageEnemy(const DamageArgs& hit) {
  if (IsInvisible()) return HitResult::FliesOn;
  if (InPose("perish")) return HitResult::Stopped;
  WakeUp();
  DamageArgs felt = hit;
  if (wizardType == WizardType::Dragon) felt.BossDamage = 1;
  return LimbedEnemy::DamageEnemy(felt);
}

// Dragon wizards are immune to fire.
void GiantWizardController::Burn() {
  if (wizardType != WizardType::Dragon) LimbedEnemy::Burn();
}

void GiantWizardController::Hurt(const DamageArgs&) {
  isWounded = true;
  CancelInvoke(&GiantWizardController::TakeAim);
  PlaySound("GiantDamage"_sound);
  if (wizardType == WizardType::Dragon) {
    DropStaff();
    SetPose("perish");
    PlaySound("WizardDie"_sound);
  } else {
    SetPose("teleport");
    anim->Play("Base Layer.Teleport");  // restarts the clip if it is still playing
  }
}

// --- Teleporting

Routine GiantWizardController::Teleport() {
  constexpr double vanishing = 0.2, away = 0.3, arriving = 0.5;
  teleportFX->Play();
  PlaySound("Teleport"_sound);
  co_await Seconds(vanishing);
  figure->Object().SetActive(false);
  const Vec2 left = Object().Position();
  const std::size_t next = positions.size() - wounds->Health();
  if (next < positions.size()) Object().SetLocalPosition(positions[next]);
  Get<Body>()->SetVelocity({});
  co_await Seconds(away);
  teleportFX->Play();
  co_await Seconds(arriving);
  figure->Object().SetActive(true);
  Rest();
  if (isWinning || wizardType != WizardType::EnemySpawning) co_return;
  SetPose("spawn");
  StartWhileAlive(SpawnEnemy(left));
}

// Summons a guard to the place that the wizard has left.
Routine GiantWizardController::SpawnEnemy(Vec2 place) {
  constexpr double incantation = 0.7, flames = 0.4;
  co_await Seconds(incantation);
  if (enemiesForSpawning.empty()) co_return;
  Assets::Instantiate("SummonFireParticle"_template, {.position = place, .parent = Object().Parent()});
  PlaySound("EnemySpawn"_sound);
  co_await Seconds(flames);
  const int kind = Random::Range(0, static_cast<int>(enemiesForSpawning.size()));
  SceneObject* made =
      Assets::Instantiate(enemiesForSpawning[kind], {.position = place, .parent = Object().Parent()});
  const Ref<EnemyController> guard = made->GetInChildren<EnemyController>();
  if (auto* thrower = made->GetInChildren<Thrower>())
    thrower->launch.hitProbabilities = spawnedEnemiesHitProbabilities;
  spawnedEnemies.push_back(guard);
  co_await NextFrame();
  if (guard) guard->ForceAlert();
}

// --- Turning into a dragon

void GiantWizardController::SpawnDragon() {
  constexpr double beyond = 12, height = 12;
  LevelProgression& level = *LevelProgression::Instance();
  const Stage& stage = *level.GetCurrentStage();
  const double rightEdge =
      stage.cameraXPosition + 2 * stage.cameraSize;  // where the view ends while the camera follows no shot
  const Vec2 place{rightEdge + beyond, Object().Position().y + height};
  SceneObject& dragon =
      *Assets::Instantiate("DemonDragon"_template, {.position = place, .parent = Object().Parent()});
  dragon.Get<Wounds>()->TakeOverHealth(*wounds);
  level.RespawnEnemy(*this, *dragon.Get<EnemyController>());
  despawnFX->Play();
}

void GiantWizardController::RemoveWizard() {
  constexpr double smokeTime = 1;
  figure->Object().SetActive(false);
  Object().Destroy(smokeTime);
}

// --- Death

void GiantWizardController::PlayDeath(const DamageArgs& hit) {
  CancelInvoke(&GiantWizardController::TakeAim);
  figure->Part("flame")->SetActive(false);
  PlaySound("WizardDie"_sound);
  PlayRagdollDeath(hit);
  DropStaff();
  for (const Ref<EnemyController>& each : spawnedEnemies)
    if (each) each->Die({.From = each->Object().Position()});
}

void GiantWizardController::DropStaff() {
  constexpr int order = 25;
  constexpr double dropTime = 8;
  Drop(*figure->Part("staff"), 10, order, dropTime);
}

}  // namespace quill
