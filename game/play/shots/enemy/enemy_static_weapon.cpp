#include "game/play/shots/enemy/enemy_static_weapon.h"

#include "engine/object/fields.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"

namespace quill {

COMPONENT(EnemyStaticWeapon);

void EnemyStaticWeapon::Describe(Type<EnemyStaticWeapon>& type) {
  type.AddFields<&EnemyStaticWeapon::arrowHead>();
}

// Triggers are also delivered to disabled components.
void EnemyStaticWeapon::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !Enabled()) return;
  SceneObject& other = *trigger.other;
  if (other.tag == Tags::Ground && !hasCollided) {
    if (auto* box = Get<BoxCollider>()) box->SetTrigger(true);
    StickIn(other);
    if (arrowHead) ParticleEmitter::GetGroundParticle(other, arrowHead->Position(), 45);
  } else if (other.tag == Tags::impact && hasCollided) {
    ScheduleFallIfLoose();
  }
}

bool EnemyStaticWeapon::Holds() const {
  Collider* found[1];
  const auto* blade = Get<PolygonCollider>();
  const Physics::Filter earth{.layers = Layers::Mask(Layer::Ground), .triggers = false};
  return !blade || !Physics::Overlapping(*blade, found, earth).empty();
}

}  // namespace quill
