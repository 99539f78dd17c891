#include "game/play/enemies/undead/saw_controller.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "game/base/tags.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/hits/shelter.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/ui/sound/hum.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(SawController);

namespace {

constexpr double lowest = -50;
constexpr double loudSpeed = 5, hardLanding = 2;

}  // namespace

void SawController::OnStart() {
  rb = Get<Body>();
  rolling = &Object().Add<Hum>();
  rolling->sound = "SawRolling"_sound;
  rolling->SetEnabled(false);
}

void SawController::IgnoreCollisionWith(Collider& other) { Get<Collider>()->Ignore(other); }

void SawController::OnFrame() {
  rolling->SetEnabled(rb->Velocity().Length() > loudSpeed);
  if (Object().Position().y < lowest) Object().Destroy();
}

void SawController::OnContact(const Contact& contact) {
  if (contact.other && contact.other->tag == Tags::Ground && contact.speed > hardLanding)
    SoundManager::PlayOnceAt(Object().Position(), "SawHitGround"_sound);
}

void SawController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other) return;
  if (trigger.other->tag == Tags::Player1) {
    auto* player = PlayerDynamicHolder::Instance();
    if (player && !Shelter::IsSheltered(trigger.other->Position())) player->KillPlayer();
  } else if (auto* enemy = trigger.other->GetInParents<EnemyController>(); enemy && !enemy->isDead) {
    KillEnemy(*enemy, trigger.other->Position());
  }
}

void SawController::KillEnemy(EnemyController& enemy, Vec2 at) {
  SoundManager::PlayOnceAt(at, "SawHitEnemy"_sound);
  Strike(enemy, {.Point = at, .From = Object().Position()});
  if (enemy.blood) AddBloodStain(enemy);
}

void SawController::AddBloodStain(const EnemyController& enemy) {
  const std::string color(ToString(*enemy.blood));
  SceneObject& stain = *Object().Find(color);
  stain.SetActive(true);
  stain.SetLocalAngle(Random::cosmetic.Range(0.0, 360.0));
  stain.Get<SpriteRenderer>()->order = highestOrder++;
  const Vec2 from = enemy.Middle();
  const double angle = (Object().Position() - from).Angle();
  Assets::Instantiate("SawBlood" + color, {.position = from, .angle = angle});
}

}  // namespace quill
