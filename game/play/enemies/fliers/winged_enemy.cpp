#include "game/play/enemies/fliers/winged_enemy.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/base/layer.h"
#include "game/play/enemies/body_part.h"
#include "game/play/structures/remains.h"

namespace quill {

COMPONENT(WingedEnemy);

namespace {

constexpr double hardImpact = 6;  // speed at which a piece of a structure kills it

}  // namespace

void WingedEnemy::Describe(Type<WingedEnemy>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&WingedEnemy::cruise, &WingedEnemy::deathSound, &WingedEnemy::deathVfx,
                 &WingedEnemy::stunnedFX>();
  type.AddPoses({"alert"});
  type.AddMethods<&WingedEnemy::WingFlapSound>();
}

void WingedEnemy::Init() {
  EnemyController::Init();
  figure = GetInChildren<Figure>();
  for (Body* limb : figure->Limbs()) limb->Object().Add<BodyPart>();
  if (!wounds) anim->speed = Random::Range(0.9, 1.1);  // keeps a flock from beating its wings in step
  cruise.SetFlyArea(*Object().Find("FlyArea")->Get<PolygonCollider>());
}

void WingedEnemy::OnAlert() {
  SetPose("alert");
  FlyToNextArea();
}

void WingedEnemy::FlyToNextArea() {
  if (!isDead && !isRidingOnBoss) cruise.FlyToNextPlace(Object(), [this] { Arrive(); });
}

void WingedEnemy::FlyToMiddle() {
  constexpr double seconds = 2;
  cruise.FlyToMiddle(Object(), seconds).Then([this] { Arrive(); });
}

void WingedEnemy::FlyFreely(const PolygonCollider& area) {
  isRidingOnBoss = false;
  cruise.SetFlyArea(area);
  FlyToNextArea();
}

void WingedEnemy::OnChildCollision(const Contact& contact) {
  if (isDead || !contact.other || contact.speed <= hardImpact) return;
  if (IsPartOfLevel(*contact.other)) Die({});
}

void WingedEnemy::PlayDeath(const DamageArgs& hit) {
  PlaySound(deathSound);
  FallOrVanish();
  FlashSkeleton(hit.Bones);
  Perish();
}

void WingedEnemy::FallOrVanish() {
  if (!deathVfx.empty()) {
    Assets::Instantiate(deathVfx, {.position = Object().Position()});
    return figure->Object().SetActive(false);
  }
  if (stunnedFX) stunnedFX->SetActive(true);
  figure->BecomeRagdoll();
  for (Body* limb : figure->Limbs()) limb->Object().SetLayer(Layer::Fuse);  // knocks nothing over
}

}  // namespace quill
