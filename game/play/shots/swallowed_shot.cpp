#include "game/play/shots/swallowed_shot.h"

#include <algorithm>

#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sorting_group.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/play/level/enemy.h"

namespace quill {

COMPONENT(SwallowedShot);

void SwallowedShot::Sink(SceneObject& picture, const Collider& jelly) {
  constexpr double sinkTime = 0.2, shallow = 0.25, deep = 0.7;
  constexpr int behindFace = 5;
  constexpr Color muted{1, 1, 1, 0.6f};
  const SceneObject& eater = jelly.Object().GetInParents<Enemy>()->Object();
  SceneObject& bone = jelly.AttachedBody()->Object();
  picture.SetParent(&bone);
  const Vec2 goal = Lerp(picture.Position(), eater.Position(), Random::cosmetic.Range(shallow, deep));
  Tween::MoveLocal(picture, bone.ToLocal(goal), sinkTime);
  if (auto* group = picture.Get<SortingGroup>()) {
    group->order = behindFace;
    group->shade = muted;
  }
  if (auto* sprite = picture.Get<SpriteRenderer>()) {
    sprite->order = behindFace;
    sprite->color = muted;
  }
  RemoveOldest(eater);
  picture.Add<SwallowedShot>().since = Time::Now();
}

void SwallowedShot::RemoveOldest(const SceneObject& eater) {
  constexpr std::size_t most = 8;
  auto inside = eater.GetAllInChildren<SwallowedShot>();
  std::ranges::stable_sort(inside, {}, &SwallowedShot::since);
  for (std::size_t i = 0; i + most <= inside.size(); ++i) inside[i]->Object().Destroy();
}

}  // namespace quill
