#include "game/play/view/background_selector.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/level_info.h"

namespace quill {

COMPONENT(BackgroundSelector);

void BackgroundSelector::Describe(Type<BackgroundSelector>& type) {
  type.Field("sr", &BackgroundSelector::sr);
  type.Field("seasons", &BackgroundSelector::seasons);
}

std::size_t BackgroundSelector::Choose() const {
  const bool isLevel = ScenesLoader::IsInLevel();
  if (!isLevel || LevelInfo::IsTowerLevel) return LevelInfo::seasons;
  const int season = (LevelInfo::Level - 1) / LevelInfo::levelsInSeason;
  return season >= 0 && season < LevelInfo::seasons ? season : 0;
}

void BackgroundSelector::OnStart() {
  if (sr) return;
  const std::size_t choice = Choose();
  if (choice >= seasons.size() || seasons[choice].empty()) return;
  backgroundLoaded = Assets::Instantiate(seasons[choice], {.parent = &Object()});
}

}  // namespace quill
