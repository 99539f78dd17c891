#include "game/play/effects/clean_up.h"

#include <utility>

#include "engine/object/scene_object.h"
#include "engine/time/clock.h"
#include "game/play/level/level_events.h"

namespace quill {

namespace {

// Returns a delay in seconds that grows by `pause` with each call in the same frame, so that objects are
// destroyed one after another.
float NextStaggeredDelay(float pause) {
  static std::int64_t frame = -1;
  static float seconds = 0;
  if (std::exchange(frame, Time::Frame()) != Time::Frame()) seconds = 0;
  return seconds += pause;
}

}  // namespace

void CleanUp::AtStageChange(SceneObject& object, std::function<bool(const SceneObject&)> condition,
                            float pause) {
  LevelEvents::stageChanged.Add(&object, [&object, condition = std::move(condition), pause] {
    if (!condition || condition(object)) object.Destroy(NextStaggeredDelay(pause));
  });
}

void CleanUp::Park(SceneObject& object) {
  AtStageChange(object);
  object.SetActive(false);
}

}  // namespace quill
