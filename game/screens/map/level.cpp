#include "game/screens/map/level.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/profile/progress/level_series.h"
#include "game/screens/map/follow_path.h"
#include "game/screens/map/level_info_panel.h"
#include "game/services/store/timed_offers.h"
#include "game/ui/panels/speech.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(Level);
COMPONENT(MarkerButton);
COMPONENT(MapLevelChest);
COMPONENT(MapBubble);

void Level::Describe(Type<Level>& type) {
  type.AddFields<&Level::banner, &Level::levelText, &Level::stars, &Level::halo, &Level::arrow,
                 &Level::sprites>();
  type.AddField("levelChest", &Level::_levelChest);
}

void Level::Setup(int absoluteLevel, LevelState newState) {
  level = absoluteLevel;
  state = newState;
  banner->sprite = sprites[static_cast<int>(state)];
  levelText->SetText(state == LevelState::Locked ? "" : std::to_string(level));
  halo->SetActive(state == LevelState::Current);
  SetupStars();
  SetupChest();
  if (state != LevelState::Current) return;
  Tween::Scale(*halo, {1.12, 1.12}, 0.9).With(Ease::InOutSine).BackAndForth();
  Tween::MoveLocalY(*arrow, arrow->LocalPosition().y + 18, 0.45).With(Ease::InOutSine).BackAndForth();
  Start(&Level::Jump);
  if (LevelSeries::islands.HighestWon() == 1)
    ShowHand();  // the player is still new to the map
  else
    Start(&Level::UpdateArrow);
}

void Level::SetupStars() const {
  for (const Ref<Image>& each : stars) each->Object().SetActive(state == LevelState::Completed);
  LevelInfoPanel::SetupCollectibles(stars, LevelSeries::islands.Stars(level));
}

void Level::SetupChest() const {
  const auto forVideo = LevelChestsConfig::FindVideoChest(level);
  const bool isSurprise = forVideo && LevelChestsConfig::IsLastChanceToOpen(*forVideo, level);
  const bool waits = IsChestOfferedAfter(level) && !isSurprise;
  _levelChest->ShowChestOrParcel(level);
  _levelChest->Object().SetActive(waits);
  if (waits) _levelChest->Initialize(level);
}

Routine Level::DropChest() {
  constexpr double height = 500, fall = 0.2, lookAtIt = 0.5;
  SceneObject& chest = _levelChest->Object();
  if (chest.ActiveSelf()) co_return;
  const Vec2 position = chest.LocalPosition(), size = chest.LocalScale();
  SoundManager::PlayOnce("Chest_Falling"_sound);
  chest.SetLocalPosition(position + Vec2{0, height});
  chest.SetActive(true);
  co_await Tween::MoveLocal(chest, position, fall).With(Ease::OutBounce);
  chest.SetLocalScale({size.x, size.y * 0.8});
  co_await Tween::Scale(chest, size, fall).With(Ease::OutBack);
  co_await Seconds(lookAtIt);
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

void Level::ShowHand() {
  constexpr Vec2 fingertip{52, -34};
  if (SceneObject* hand = Assets::Instantiate("HintHand"_template, {.parent = &Object()}))
    hand->SetLocalPosition(fingertip);
}

// Shows the arrow only while the postman is away from this level. Next to him it is unnecessary, and there is
// no room for it.
Routine Level::UpdateArrow() {
  constexpr double near = 170;
  while (const FollowPath* postman = FollowPath::Instance()) {
    arrow->SetActive(Distance(postman->MapPosition(), Object().LocalPosition()) > near);
    co_await NextFrame();
  }
}

void Level::TellWhyLocked() {
  SoundManager::PlayOnce("Locked_Button"_sound);
  Pop();
  if (PlayedLevel{.number = level}.Exists())
    MapBubble::Instance()->Say(Object(), "00000087", "Win level {0} to open", level - 1);
  else
    MapBubble::Instance()->Say(Object(), "ISLESOON", "Coming soon");
}

bool MarkerButton::OnPointerClick(const PointerEvent& event) {
  if (!IsInteractable()) tappedWhileDisabled.Raise();
  return Button::OnPointerClick(event);
}

void MapLevelChest::Describe(Type<MapLevelChest>& type) {
  type.AddChildReferences<&MapLevelChest::chest, &MapLevelChest::film, &MapLevelChest::parcel>();
}

void MapLevelChest::ShowChestOrParcel(int level) const {
  const bool isGift = LevelChestsConfig::FindChestToOpen(level);
  const bool isForVideo = !isGift && LevelChestsConfig::FindVideoChest(level);
  chest->SetActive(isGift || isForVideo);
  film->SetActive(isForVideo);
  parcel->SetActive(!isGift && !isForVideo);
}

void MapLevelChest::Initialize(int level) {
  Get<Button>()->clicked.Add(this, [this, level] {
    SoundManager::PlayOnce("Shake_Chest"_sound);
    MapBubble::Instance()->Say(Object(), "00000087", "Win level {0} to open", level);
  });
}

void MapBubble::Describe(Type<MapBubble>& type) { type.AddChildReferences<&MapBubble::speech>(); }

void MapBubble::Say(SceneObject& from, const char* textId, const char* defaultText, int level) {
  if (speaker == &from && speech->IsSpeaking()) return;
  speaker = &from;
  Object().SetPosition(from.Position());
  KeepInsideMap();
  speech->Say(textId, defaultText, std::to_string(level));
}

// Near the island's ends the bubble shifts inward, while its tail keeps pointing at the speaker.
void MapBubble::KeepInsideMap() const {
  constexpr double margin = 12;
  const UiFrame& here = *Get<UiFrame>();
  const double x = here.Position().x, halfWidth = speech->Get<UiFrame>()->Size().x / 2 + margin;
  const double lean = std::clamp(x, halfWidth, here.ParentFrame()->Size().x - halfWidth) - x;
  SceneObject& tail = *speech->Object().Find("Tail");
  speech->Object().SetLocalPosition({lean, speech->Object().LocalPosition().y});
  tail.SetLocalPosition({-lean, tail.LocalPosition().y});
}

}  // namespace quill
