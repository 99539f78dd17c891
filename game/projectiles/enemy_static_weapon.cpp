#include "game/projectiles/enemy_static_weapon.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "game/core/layer.h"
#include "game/core/sound_manager.h"
#include "game/level_objects/particle_emitter.h"

namespace quill {

COMPONENT(EnemyStaticWeapon);

void EnemyStaticWeapon::Describe(Type<EnemyStaticWeapon>& type) {
  type.Field("arrowHead", &EnemyStaticWeapon::arrowHead);
}

// A weapon in the hand hits nothing.
void EnemyStaticWeapon::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !Enabled()) return;
  SceneObject& other = *trigger.other;
  if (other.tag == "Ground" && !hasCollided) {
    StickIn(other);
  } else if (other.tag == "impact" && hasCollided && !isChecked) {
    isChecked = true;
    Start(&EnemyStaticWeapon::CheckHold);
  }
}

void EnemyStaticWeapon::StickIn(SceneObject& ground) {
  SoundManager::PlayOnce(AudioType::Ground_Impact);
  if (auto* box = Get<BoxCollider>()) box->SetTrigger(true);
  if (auto* body = Get<Body>()) {
    body->SetVelocity({});
    body->Freeze(true, true, true);
  }
  Object().SetParent(&ground);
  hasCollided = true;
  if (arrowHead) ParticleEmitter::GetGroundParticle(ground, arrowHead->Position(), 45);
}

Routine EnemyStaticWeapon::CheckHold() {
  co_await EndOfFrame();
  isChecked = false;
  Collider* found[1];
  const auto* blade = Get<PolygonCollider>();
  const Physics::Filter earth{.layers = Layers::Mask(Layer::Ground), .triggers = false};
  if (!blade || !Physics::Touching(*blade, found, earth).empty()) co_return;
  for (Collider* each : Object().GetAll<Collider>()) each->SetTrigger(false);
  if (auto* body = Get<Body>()) body->Freeze(false, false, false);
}

}  // namespace quill
