#include "game/world_map/level.h"

#include "engine/tween/tween.h"
#include "game/core/localizations.h"
#include "game/core/sound_manager.h"
#include "game/core/ui_effects.h"
#include "game/persistence/player_progress.h"
#include "game/world_map/follow_path.h"
#include "game/world_map/level_chests_config.h"
#include "game/world_map/level_info_panel.h"

namespace quill {

COMPONENT(Level);
COMPONENT(MapLevelChest);

void Level::Describe(Type<Level>& type) {
  type.Field("banner", &Level::banner);
  type.Field("levelText", &Level::levelText);
  type.Field("stars", &Level::stars);
  type.Field("halo", &Level::halo);
  type.Field("arrow", &Level::arrow);
  type.Field("sprites", &Level::sprites);
  type.Field("levelChest", &Level::_levelChest);
}

void Level::Setup(int absoluteLevel, State newState) {
  level = absoluteLevel;
  state = newState;
  banner->sprite = sprites[static_cast<int>(state)];
  levelText->SetText(state == State::Locked ? "" : std::to_string(level));
  halo->SetActive(state == State::Current);
  SetupStars();
  SetupChest();
  if (state != State::Current) return;
  Tween::Scale(*halo, {1.12, 1.12}, 0.9).With(Ease::InOutSine).BackAndForth();
  Tween::MoveLocalY(*arrow, arrow->LocalPosition().y + 18, 0.45).With(Ease::InOutSine).BackAndForth();
  Start(&Level::Jump);
  Start(&Level::PointOut);
}

void Level::SetupStars() const {
  const auto& history = PlayerProgress::Instance()->LevelsHistory();
  const auto best = history.find(level);
  for (const Ref<Image>& each : stars) each->Object().SetActive(best != history.end());
  if (best != history.end()) LevelInfoPanel::SetupCollectibles(stars, best->second);
}

void Level::SetupChest() const {
  const bool waits = LevelChestsConfig::FindChestToOpen(level);
  _levelChest->Object().SetActive(waits);
  if (waits) _levelChest->Initialize(level);
}

void Level::RemoveChest() { _levelChest->Object().SetActive(false); }

void Level::Pop() {
  SceneObject& object = banner->Object();
  Sequence(this).Append(Tween::Scale(object, {0.9, 0.9}, 0.1)).Append(Tween::Scale(object, {1, 1}, 0.1));
}

Routine Level::Jump() {
  SceneObject& object = banner->Object();
  while (true) {
    co_await Seconds(3);
    while (LevelInfoPanel::Instance()->IsPanelOpen()) co_await NextFrame();
    Tween::HopLocal(object, object.LocalPosition(), 30, 2, 1).TiedTo(Object());
  }
}

// The arrow is for players who look for the way; beside the postman there is no need for it, and no room.
Routine Level::PointOut() {
  constexpr double near = 170;
  while (const FollowPath* postman = FollowPath::Instance()) {
    arrow->SetActive(Distance(postman->PlaceOnLand(), Object().LocalPosition()) > near);
    co_await NextFrame();
  }
}

void MapLevelChest::Describe(Type<MapLevelChest>& type) {
  type.Field("chestInfo", &MapLevelChest::chestInfo);
  type.Field("chestInfoText", &MapLevelChest::chestInfoText);
}

void MapLevelChest::Initialize(int level) {
  Localizations::GetTranslation("00000087", "Win level {0} to open", chestInfoText.Get(), false, true,
                                std::to_string(level));
  if (Button* button = Get<Button>()) {
    button->RemoveAllListeners();
    button->clicked.Add(this, &MapLevelChest::ShowChestInfo);
  }
}

void MapLevelChest::ShowChestInfo() {
  if (isInfoOpen) return;
  isInfoOpen = true;
  SceneObject& marker = GetInParents<Level>()->Object();  // above its neighbours
  marker.SetSiblingIndex(static_cast<int>(marker.Parent()->Children().size()) - 1);
  UIEffects::PanelOpenTransition(*chestInfo);
  SoundManager::PlayOnce(AudioType::Shake_Chest);
  Invoke(&MapLevelChest::HideChestInfo, 2);
}

void MapLevelChest::HideChestInfo() {
  UIEffects::PanelCloseTransition(*chestInfo, 1, 0, [this] { isInfoOpen = false; });
}

}  // namespace quill
