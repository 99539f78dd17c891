#include "game/screens/map/tower_door.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "game/profile/progress/level_series.h"
#include "game/screens/map/level.h"
#include "game/screens/map/level_info_panel.h"

namespace quill {

COMPONENT(TowerDoor);

namespace {

constexpr Color completedColor{0.86f, 0.74f, 0.58f, 1};
constexpr Vec2 handle{64, 60};

}  // namespace

void TowerDoor::Describe(Type<TowerDoor>& type) {
  type.AddFields<&TowerDoor::closed, &TowerDoor::open, &TowerDoor::number, &TowerDoor::keys>();
}

void TowerDoor::Setup(int level, LevelState state) {
  if (state == LevelState::Locked) return;  // the template shows a locked door
  for (const Ref<SceneObject>& each : closed) each->SetActive(false);
  for (const Ref<SceneObject>& each : open) each->SetActive(true);
  number->SetText(std::to_string(level));
  if (state == LevelState::Completed) number->color = completedColor;
  LevelInfoPanel::SetupCollectibles(keys, LevelSeries::tower.Stars(level));
  if (level == 1 && state == LevelState::Current)
    if (SceneObject* hand = Assets::Instantiate("HintHand"_template, {.parent = &Object()}))
      hand->SetLocalPosition(handle);
}

void TowerDoor::Pop() {
  Sequence(number.Get())
      .Append(Tween::Scale(number->Object(), {0.9, 0.9}, 0.1))
      .Append(Tween::Scale(number->Object(), {1, 1}, 0.1));
}

}  // namespace quill
