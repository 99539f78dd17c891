#include "game/play/hits/damage_args.h"

#include "engine/object/scene_object.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/shelter.h"

namespace quill {

HitResult Strike(const SceneObject& struck, const DamageArgs& hit) {
  auto* target = struck.GetInParents<IDamageable>();
  return target ? Strike(*target, hit) : HitResult::Ignored;
}

HitResult Strike(IDamageable& target, const DamageArgs& hit) {
  if (hit.From != Vec2() && Shelter::Protects(hit.Point, hit.From)) return HitResult::Ignored;
  const HitResult answer = target.Damage(hit);
  if (answer != HitResult::Ignored) AlertEnemies(dynamic_cast<const Component&>(target).Object().Position());
  return answer;
}

}  // namespace quill
