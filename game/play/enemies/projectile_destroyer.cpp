#include "game/play/enemies/projectile_destroyer.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/shots/projectile.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ProjectileDestroyer);

void ProjectileDestroyer::Describe(Type<ProjectileDestroyer>& type) {
  type.AddFields<&ProjectileDestroyer::gulp>();
}

void ProjectileDestroyer::OnPhysicsStep() {
  auto* enemy = GetInParents<EnemyController>();
  if (!enemy || enemy->isDead) return;
  for (const auto& [shot, place] : Projectile::FindShotsAboutToTouch(*Get<Collider>())) {
    if (shot->isHeavy) continue;
    shot->End();
    Tween::Punch(Object(), {0.3, 0.3}, 0.5, 5);
    SoundManager::PlayOnceAt(place, gulp);
    Strike(*enemy, {.Point = place, .From = place});
  }
}

}  // namespace quill
