#include "game/play/effects/clean_up.h"

#include "engine/object/scene_object.h"
#include "game/play/level/level_events.h"
#include "game/profile/progress/level_info.h"

namespace quill {

void CleanUp::AtStageChange(SceneObject& object, std::function<bool(const SceneObject&)> condition,
                            float pause) {
  LevelEvents::stageChanged.Add(&object, [&object, condition = std::move(condition), pause] {
    if (condition && !condition(object)) return;
    LevelInfo::DestroyableCounter += pause;
    object.Destroy(LevelInfo::DestroyableCounter);
  });
}

void CleanUp::Park(SceneObject& object, Vec2 place) {
  object.SetPosition(place);
  AtStageChange(object);
  object.SetActive(false);
}

}  // namespace quill
