#include "game/play/enemies/soldiers/gretchin_archer.h"

#include <algorithm>
#include <cmath>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/play/enemies/soldiers/bow_line.h"
#include "game/play/shots/enemy/arrow_controller.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(GretchinArcher);

namespace {

enum Pose { shootingPose = 1, alertFromSleep = 9, sleeping = 12, idleLooking = 13 };

constexpr double firstPause = 0.4, pause = 1.4;  // seconds before he aims
constexpr double aimSpeed = 1 / 3.0, aimTolerance = 0.01;
constexpr double drawTime = 2, fullPull = 0.98;
constexpr int bowAtRest = -750, stringAtRest = -760, bowInUse = 1200, stringInUse = 1150;
constexpr int looseArrow = 5;
constexpr double dropTime = 5;

}  // namespace

void GretchinArcher::Describe(Type<GretchinArcher>& type) {
  type.Inherit<Troop>();
  type.Field("idleType", &GretchinArcher::idleType);
  type.Field("minMissAngle", &GretchinArcher::minMissAngle);
  type.Field("maxMissAngle", &GretchinArcher::maxMissAngle);
  type.Field("minAimAngle", &GretchinArcher::minAimAngle);
  type.Field("maxAimAngle", &GretchinArcher::maxAimAngle);
  type.Field("force", &GretchinArcher::force);
  type.Field("arrowPrefab", &GretchinArcher::arrowPrefab);
  type.ClipMethod("Alerted", &GretchinArcher::Alerted);
}

void GretchinArcher::Init() {
  Troop::Init();
  bow = figure->Part("bow");
  arrow = figure->Part("arrow");
  bowline = GetInChildren<BowLine>(true);
  SetIdleType();
}

void GretchinArcher::SetIdleType() {
  const bool sleeps = idleType == ArcherIdle::Sleeping;
  if (sleepEffect) sleepEffect->SetActive(sleeps);
  SetPose(sleeps ? sleeping
                 : idleLooking + static_cast<int>(idleType) - static_cast<int>(ArcherIdle::Looking));
  HoldBow(bowAtRest, stringAtRest);
}

bool GretchinArcher::IsAsleep() const { return state == sleeping; }

void GretchinArcher::OnAlert() {
  if (IsAsleep())
    state = alertFromSleep;
  else
    Troop::OnAlert();
}

void GretchinArcher::Alerted() {
  if (isDead || IsOffBalance()) return;
  state = shootingPose;
  HoldBow(bowInUse, stringInUse);
  Interrupt();
  shooting = Start(&GretchinArcher::Shoot);
}

Routine GretchinArcher::Shoot() {
  for (double rest = firstPause;; rest = pause) {
    co_await Seconds(rest);
    const double aimAngle = DoesNextShotMiss() ? Random::Range(minMissAngle, maxMissAngle)
                                               : Random::Range(minAimAngle, maxAimAngle);
    while (!TakeAim(aimAngle)) co_await NextFrame();
    arrow->SetActive(true);
    for (double pull = 0; pull < fullPull; pull += Time::Delta() / drawTime) {
      anim->SetFloat("Pull", pull);
      co_await NextFrame();
    }
    Release();
  }
}

bool GretchinArcher::TakeAim(double aimAngle) {
  const double aim = anim->GetFloat("Aim"), way = aimAngle - aim;
  if (std::abs(way) <= aimTolerance) return true;
  const double step = Time::Delta() * aimSpeed;
  anim->SetFloat("Aim", aim + std::clamp(way, -step, step));
  return false;
}

void GretchinArcher::Release() {
  arrow->SetActive(false);
  anim->SetFloat("Pull", 0);
  SceneObject* shot = Assets::Instantiate(arrowPrefab, {.position = arrow->Position()});
  auto* controller = shot ? shot->Get<ArrowController>() : nullptr;
  if (!controller) return;
  controller->arrowDamage = playerDamageMain;
  controller->owner = this;
  shot->SetActive(true);
  controller->Launch(arrow->Forward() * force);
  SoundManager::PlayOnce(AudioType::Arrow_Shoot);
}

void GretchinArcher::Interrupt() {
  shooting.Stop();
  arrow->SetActive(false);
  anim->SetFloat("Pull", 0);
}

void GretchinArcher::HoldBow(int bowOrder, int stringOrder) {
  if (auto* picture = bow->Get<SpriteRenderer>()) picture->order = bowOrder;
  if (bowline) bowline->SetOrder(stringOrder);
}

void GretchinArcher::DropWeapons() {
  shooting.Stop();
  Invoke(&GretchinArcher::DetachBowAndArrow, Random::Range(0.1, 0.3));
}

void GretchinArcher::DetachBowAndArrow() {
  if (bowline) bowline->LetGo();
  if (arrow->ActiveSelf()) Drop(*arrow, 1, looseArrow, dropTime);
  HoldBow(bowAtRest, stringAtRest);
  Drop(*bow, 2, bowAtRest, dropTime);
}

}  // namespace quill
