#include "game/play/enemies/bosses/boss_air_ship.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/bosses/airship_gun.h"
#include "game/play/enemies/bosses/boss_air_ship_dummy_cannoneer.h"
#include "game/play/enemies/weak_spot.h"
#include "game/play/enemies/wounds.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/wreck.h"

namespace quill {

COMPONENT(BossAirShip);

void BossAirShip::Cannon::Describe(Type<Cannon>& type) {
  type.AddFields<&Cannon::projectile, &Cannon::muzzle, &Cannon::shootRate>();
}

void BossAirShip::Describe(Type<BossAirShip>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&BossAirShip::moveSpeed, &BossAirShip::sinkDistancePerHit, &BossAirShip::hullBroken,
                 &BossAirShip::healthStates, &BossAirShip::smallCannon, &BossAirShip::bigCannon,
                 &BossAirShip::cannoneerPrefab>();
  type.AddChildReferences<&BossAirShip::balloon, &BossAirShip::hull>();
  type.AddChildReference<&BossAirShip::smallCannonBarrel>("Barrel");
  type.AddChildReference<&BossAirShip::cannoneerPosition>("CannoneerPosition");
  type.AddChildReference<&BossAirShip::bigCannonController>("Gun");
}

// Until the fight starts, the ship waits out of view, beyond the upper right corner.
void BossAirShip::Init() {
  constexpr Vec2 outOfSight{50, 32};
  RangedBoss::Init();
  place = Object().Position();
  Object().SetPosition(place + outOfSight);
}

Routine BossAirShip::BossLogic() {
  StartWhileAlive(SendCannoneers());
  co_await Tween::Move(Object(), place, 1).AtSpeed(moveSpeed);
  StartWhileAlive(FireSmallCannon());
  co_await FireBigCannon();
}

// --- Guns

Routine BossAirShip::SendCannoneers() {
  constexpr double delay = 5;
  while (true) {
    while (cannoneer && !cannoneer->isDead) co_await NextFrame();
    co_await Seconds(delay);
    cannoneer = Assets::Instantiate(cannoneerPrefab, {.position = cannoneerPosition->Position(),
                                                      .parent = &*cannoneerPosition})
                    ->Get<BossAirShipDummyCannoneer>();
  }
}

bool BossAirShip::IsSmallCannonManned() const { return cannoneer && cannoneer->IsAtGun(); }

Routine BossAirShip::FireSmallCannon() {
  while (true) {
    while (!IsSmallCannonManned()) co_await NextFrame();
    Use(smallCannon);
    const Vec2 velocity = CalculateVelocity(Target());
    const double half = Random::Range(smallCannon.shootRate.x, smallCannon.shootRate.y) / 2;
    co_await Seconds(half);
    const SceneObject& mount = *smallCannonBarrel->Parent();
    co_await Tween::TurnLocal(*smallCannonBarrel, mount.ToLocal(mount.Position() + velocity).Angle(), half);
    if (!IsSmallCannonManned()) continue;
    Use(smallCannon);
    Launch(velocity);
    anim->SetTrigger("Upper_Gun_Shot");
  }
}

Routine BossAirShip::FireBigCannon() {
  while (true) {
    co_await Seconds(Random::Range(bigCannon.shootRate.x, bigCannon.shootRate.y));
    if (!bigCannonController) co_return;
    Use(bigCannon);
    Shoot();
    anim->SetTrigger("Lower_Gun_Shot");
  }
}

void BossAirShip::Use(const Cannon& cannon) {
  projectile = cannon.projectile;
  muzzle = cannon.muzzle;
}

// --- Wounds

HitResult BossAirShip::DamageEnemy(const DamageArgs& hit) {
  const bool counts = hit.AlwaysHitsWeakSpot() || ReachesSpot(*balloon, hit);
  return counts ? RangedBoss::DamageEnemy(hit) : HitResult::Stopped;
}

void BossAirShip::Hurt(const DamageArgs& hit) {
  constexpr double sinkTime = 2;
  RangedBoss::Hurt(hit);
  for (int i = 0; i < std::ssize(healthStates); ++i) healthStates[i]->SetActive(i >= wounds->Health());
  sunkDistance += sinkDistancePerHit;
  Tween::KillAll(anim->Object());
  Tween::MoveLocalY(anim->Object(), -sunkDistance, sinkTime).With(Ease::OutBack);
}

// The envelope disappears, and the hull, which looks like a gravy boat, falls. It is too large for the sparks
// in which other wrecks crumble, and dissolves instead.
void BossAirShip::Collapse() {
  constexpr double vanishesAfter = 4, vanishTime = 1;
  RangedBoss::Collapse();
  if (bigCannonController) bigCannonController->Break();
  for (const char* gun : {"upper", "lower"}) GetInChildren<Figure>()->Part(gun)->SetParent(&*hull);
  balloon->Object().SetActive(false);
  hull->Get<SpriteRenderer>()->sprite = Sprites::Find(hullBroken);
  Wreck{.crumbles = false}.Release(*hull);
  for (SpriteRenderer* each : hull->GetAllInChildren<SpriteRenderer>())
    Explodable::DissolveParticleWithShader(each->Object(), vanishesAfter, vanishesAfter, vanishTime, false);
  if (cannoneer) cannoneer->Get<Body>()->SetKind(BodyType::Dynamic);
  Perish();
}

}  // namespace quill
