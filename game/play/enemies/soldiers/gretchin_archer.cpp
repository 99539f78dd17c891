#include "game/play/enemies/soldiers/gretchin_archer.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/play/enemies/soldiers/bow_line.h"
#include "game/play/hits/enemy_shot.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(GretchinArcher);

namespace {

constexpr double firstPause = 0.4, pause = 1.4;  // seconds before it aims
constexpr double drawTime = 2, fullPull = 0.98;
constexpr int bowAtRest = -750, stringAtRest = -760, bowInUse = 1200, stringInUse = 1150;
constexpr int looseArrow = 5;
constexpr double dropTime = 5;

}  // namespace

void GretchinArcher::Describe(Type<GretchinArcher>& type) {
  type.InheritFrom<Soldier>();
  type.AddFields<&GretchinArcher::marksman, &GretchinArcher::arrowPrefab>();
  type.AddPoses({"shooting", "idleSleeping", "alertFromSleep"});
}

void GretchinArcher::Init() {
  Soldier::Init();
  bow = figure->Part("bow");
  arrow = figure->Part("arrow");
  bowline = GetInChildren<BowLine>(true);
  SetDrawingOrders(bowAtRest, stringAtRest);
}

Routine GretchinArcher::Attack() {
  Face(-1);  // it may have faced right while idle
  SetPose("shooting");
  SetDrawingOrders(bowInUse, stringInUse);
  for (double rest = firstPause;; rest = pause) {
    co_await Seconds(rest);
    co_await marksman.TakeAim(Bow(), DecideWhetherShotMisses());
    arrow->SetActive(true);
    PlaySound("Bow_Draw"_sound);
    for (double pull = 0; pull < fullPull; pull += Time::Delta() / drawTime) {
      anim->SetFloat("Pull", pull);
      co_await NextFrame();
    }
    ShootArrow();
  }
}

void GretchinArcher::ShootArrow() {
  arrow->SetActive(false);
  anim->SetFloat("Pull", 0);
  EnemyShot::Shoot(arrowPrefab, arrow->Position(), arrow->Forward() * marksman.Speed(Bow()), playerDamageMain,
                   *this);
  SoundManager::PlayOnce("Arrow_Shoot"_sound);
}

void GretchinArcher::DrawDebug(Pencil& pencil) const {
  if (!isDead && InPose("shooting")) marksman.DrawDebug(pencil, Bow());
}

void GretchinArcher::Interrupt() {
  Soldier::Interrupt();
  arrow->SetActive(false);
  anim->SetFloat("Pull", 0);
}

void GretchinArcher::SetDrawingOrders(int bowOrder, int stringOrder) {
  if (auto* picture = bow->Get<SpriteRenderer>()) picture->order = bowOrder;
  if (bowline) bowline->SetDrawingOrder(stringOrder);
}

void GretchinArcher::DropWeapons() { Invoke(&GretchinArcher::DetachBowAndArrow, Random::Range(0.1, 0.3)); }

void GretchinArcher::DetachBowAndArrow() {
  if (bowline) bowline->LetGo();
  if (arrow->ActiveSelf()) Drop(*arrow, 1, looseArrow, dropTime);
  SetDrawingOrders(bowAtRest, stringAtRest);
  Drop(*bow, 2, bowAtRest, dropTime);
}

}  // namespace quill
