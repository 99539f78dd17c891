#include "game/play/enemies/armour.h"

#include "game/play/enemies/enemy_controller.h"

namespace quill {

COMPONENT(Armour);

void Armour::OnParticleHit(SceneObject& flames) {
  if (auto* wearer = GetInParents<EnemyController>()) wearer->OnChildParticleHit(flames);
}

}  // namespace quill
