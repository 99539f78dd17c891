#include "game/play/hits/damage_args.h"

#include "engine/object/scene_object.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/shelter.h"

namespace quill {

HitAnswer Strike(const SceneObject& struck, const DamageArgs& hit) {
  auto* target = struck.GetInParents<IDamageable>();
  return target ? Strike(*target, hit) : HitAnswer::Ignored;
}

HitAnswer Strike(IDamageable& target, const DamageArgs& hit) {
  if (hit.From != Vec2() && Shelter::Parts(hit.Point, hit.From)) return HitAnswer::Ignored;
  const HitAnswer answer = target.Damage(hit);
  if (answer != HitAnswer::Ignored) AlertEnemies(dynamic_cast<const Component&>(target).Object().Position());
  return answer;
}

}  // namespace quill
