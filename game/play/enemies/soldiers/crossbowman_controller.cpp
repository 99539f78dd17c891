#include "game/play/enemies/soldiers/crossbowman_controller.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/hits/enemy_shot.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(CrossbowmanController);

namespace {

constexpr double firstPause = 0.9, restAfterVolley = 0.5;
constexpr double raiseTime = 0.2;  // seconds until the crossbow is up and can be aimed
constexpr int droppedBow = -750;
constexpr double dropTime = 5;

}  // namespace

void CrossbowmanController::Describe(Type<CrossbowmanController>& type) {
  type.InheritFrom<Soldier>();
  type.AddFields<&CrossbowmanController::marksman, &CrossbowmanController::arrowPrefab,
                 &CrossbowmanController::arrowsToShoot, &CrossbowmanController::deviationSize,
                 &CrossbowmanController::waitAfterShot, &CrossbowmanController::waitAfterAim>();
  type.AddPoses({"loading", "shooting", "idleSleeping", "alertFromSleep"});
  type.AddClipMethods<&CrossbowmanController::LoadArrow, &CrossbowmanController::Aim,
                      &CrossbowmanController::FireArrow, &CrossbowmanController::StopFire>();
}

void CrossbowmanController::Init() {
  Soldier::Init();
  arrowsLoaded = {figure->Part("bolt1"), figure->Part("bolt2"), figure->Part("bolt3")};
  HideBolts();
  anim->SetBool("single-arrow", arrowsToShoot == 1);
}

Routine CrossbowmanController::Attack() {
  Face(-1);  // it may have faced right while idle
  for (double rest = firstPause;; rest = waitAfterShot) {
    SetPose("idle");
    co_await Seconds(rest);
    SetPose("loading");
    co_await Until([this] { return InPose("shooting"); });
    co_await Seconds(raiseTime);
    co_await marksman.TakeAim(Bow(), DecideWhetherShotMisses());
    co_await Seconds(waitAfterAim);
    shootCounter = 0;
    anim->SetBool("Fire", true);
    co_await Until([this] { return !anim->GetBool("Fire"); });
    co_await Seconds(restAfterVolley);
  }
}

void CrossbowmanController::DrawDebug(Pencil& pencil) const {
  if (!isDead && InPose("shooting")) marksman.DrawDebug(pencil, Bow());
}

void CrossbowmanController::Interrupt() {
  Soldier::Interrupt();
  anim->SetBool("Fire", false);
}

const SceneObject& CrossbowmanController::Muzzle() const { return *figure->Part("bow")->Find("Shot"); }

void CrossbowmanController::LoadArrow() {
  for (const Ref<SceneObject>& bolt : arrowsLoaded)
    if (!bolt->ActiveSelf()) return bolt->SetActive(true);
}

void CrossbowmanController::HideBolts() {
  for (const Ref<SceneObject>& bolt : arrowsLoaded) bolt->SetActive(false);
}

void CrossbowmanController::Aim() {
  if (InPose("loading")) SetPose("shooting");
}

void CrossbowmanController::FireArrow() {
  if (shootCounter == arrowsToShoot) return;
  const SceneObject& muzzle = Muzzle();
  const Vec2 strayed =
      muzzle.Forward() + Vec2{Random::Range(-1.0, 1.0), Random::Range(-1.0, 1.0)} * (deviationSize / 100);
  EnemyShot::Shoot(arrowPrefab, muzzle.Position(), strayed * marksman.Speed(Bow(), strayed), playerDamageMain,
                   *this);
  SoundManager::PlayOnce("Arrow_Shoot"_sound);
  ++shootCounter;
  const auto last = std::find_if(arrowsLoaded.rbegin(), arrowsLoaded.rend(),
                                 [](const Ref<SceneObject>& bolt) { return bolt->ActiveSelf(); });
  if (last != arrowsLoaded.rend()) (*last)->SetActive(false);
}

void CrossbowmanController::StopFire() {
  if (shootCounter == arrowsToShoot) anim->SetBool("Fire", false);
}

void CrossbowmanController::DropWeapons() {
  Invoke(&CrossbowmanController::DetachBow, Random::Range(0.1, 0.3));
}

void CrossbowmanController::DetachBow() { Drop(*figure->Part("bow"), 3, droppedBow, dropTime); }

}  // namespace quill
