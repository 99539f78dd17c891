#include "game/play/shots/bombs/grenade_controller.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/alert.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/stone_barricade.h"
#include "game/play/structures/wood_barricade.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(GrenadeController);

namespace {

constexpr double knockSpeed = 1;  // slower, it rolls silently
constexpr double woodDamage = 400;
constexpr int stepsBetweenHits = 3;

// How often it turns red or white again, and after what share of its time: faster and faster.
constexpr struct {
  int count;
  double share;
} flashes[] = {{4, 0.125}, {4, 0.075}, {6, 0.036}};

}  // namespace

void GrenadeController::Describe(Type<GrenadeController>& type) {
  type.Inherit<ExplosiveProjectile>();
  type.Field("explosiveTime", &GrenadeController::explosiveTime);
  type.Field("killingSpeed", &GrenadeController::killingSpeed);
}

void GrenadeController::OnCreate() {
  ExplosiveProjectile::OnCreate();
  sprite = GetInChildren<SpriteRenderer>();
}

void GrenadeController::OnEnable() {
  hasCollided = false;
  timer = explosiveTime;
  rotationSpeed = Random::Range(-12.0, -5.0);
  Start(&GrenadeController::Flash);
  fuseBurning = SoundManager::PlayOnce(AudioType::Burning_Fuse);
  if (fuseBurning) fuseBurning->Object().Add<AudioSourcePauser>();
}

void GrenadeController::OnDisable() {
  ExplosiveProjectile::OnDisable();
  if (fuseBurning) fuseBurning->Object().Destroy();
}

Routine GrenadeController::Flash() {
  const Color white, red{1, 0.35, 0.3};
  for (const auto& [count, share] : flashes)
    for (int i = 0; i < count; ++i) {
      co_await Seconds(share * explosiveTime);
      if (sprite) sprite->color = sprite->color == white ? red : white;
    }
}

void GrenadeController::OnPhysicsStep() {
  SetLayers();
  if (!hasCollided) Object().SetAngle(Object().Angle() + rotationSpeed);
  timer -= Time::physicsStep;
  if (timer <= 0) Explode(nullptr);
}

void GrenadeController::SetLayers() {
  thisFrameSpeed = rb->Speed();
  if (thisFrameSpeed == killingSpeed || canDealDamage == (thisFrameSpeed > killingSpeed)) return;
  canDealDamage = !canDealDamage;
  Object().SetLayer(canDealDamage ? Layer::playerProjectile : Layer::spentProjectile);
}

void GrenadeController::OnContact(const Contact& contact) {
  if (!contact.other) return;
  SceneObject& other = *contact.other;
  if (thisFrameSpeed > knockSpeed) {
    SoundManager::PlayOnce(AudioType::Grenade_Hit_Stuff);
    if (other.tag == "Ground" && !contact.points.empty())
      ParticleEmitter::GetGroundParticle(other, contact.points[0], 90);
  }
  if (hasCollided) return;
  hasCollided = true;
  AlertEnemies();
  if (other.tag == "Wood") {
    WoodCollision(other);
  } else if (other.tag == "Stone") {
    StoneCollision(other);
  } else if (auto* barrel = other.Get<ExplosiveBarrel>()) {
    barrel->Explode();
    Explode(nullptr);
  }
}

// The second knock goes through.
void GrenadeController::WoodCollision(SceneObject& other) {
  auto* barricade = other.Get<WoodBarricade>();
  if (!barricade) return;
  if (barricade->RemainingLifePoints() >= woodDamage)
    barricade->AddDamage(woodDamage);
  else
    PunchThrough(other);
}

void GrenadeController::StoneCollision(SceneObject& other) {
  auto* barricade = other.Get<StoneBarricade>();
  if (!barricade) return;
  const int damage = StoneBarricade::lifePoints / 2;
  if (barricade->RemainingLifePoints() < damage && PunchThrough(other)) return;
  barricade->AddDamage(damage);
  barricade->ChangeSprite();
}

bool GrenadeController::PunchThrough(SceneObject& other) const {
  auto* explodable = other.Get<Explodable>();
  if (explodable)
    explodable->ExplodeAtPosition(Object().Position(), Get<CircleCollider>()->WorldRadius(), false,
                                  scorchType);
  return explodable;
}

void GrenadeController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !IsFastSpeed() || dealtDamage) return;
  SceneObject& other = *trigger.other;
  if (other.tag == "Enemy") {
    Strike(other, {.Type = KillerType::CannonBall, .Point = other.Position(), .From = Object().Position()});
  } else if (other.tag == "Player1") {
    PlayerController* player = PlayerDynamicHolder::Player();
    if (!player || player->isDead) return;
    player->ReceiveDamage(playerDamage / 2, Object().Position());
  } else {
    return;
  }
  Start(&GrenadeController::Rest);
}

// One throw, one hit, though several limbs are touched.
Routine GrenadeController::Rest() {
  dealtDamage = true;
  for (int i = 0; i < stepsBetweenHits; ++i) co_await PhysicsStep();
  dealtDamage = false;
}

}  // namespace quill
