#include "game/play/view/background_selector.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(BackgroundSelector);

void BackgroundSelector::Describe(Type<BackgroundSelector>& type) {
  type.AddFields<&BackgroundSelector::sr, &BackgroundSelector::seasons>();
}

std::size_t BackgroundSelector::Choose() const {
  return PlayedLevel::Current().IsTower() ? seasons.size() - 1 : PlayedLevel::Current().Season() - 1;
}

void BackgroundSelector::OnStart() {
  if (sr) return;
  const std::size_t choice = Choose();
  if (choice >= seasons.size() || seasons[choice].empty()) return;
  backgroundLoaded = Assets::Instantiate(seasons[choice], {.parent = &Object()});
}

}  // namespace quill
