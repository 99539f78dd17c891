#include "game/screens/map/follow_path.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/audio/audio_source.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/profile/progress/level_series.h"
#include "game/screens/map/level.h"
#include "game/screens/map/level_info_panel.h"
#include "game/screens/map/level_map_manager.h"
#include "game/screens/map/map_finder.h"
#include "game/screens/map/map_references.h"
#include "game/screens/rewards/chest_menu_controller.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/store/timed_offers.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(FollowPath);

namespace {

constexpr double landingTime = 1.6;  // seconds until the postman may start to run
constexpr double longestRun = 1.6;   // seconds; over longer distances the postman runs faster
constexpr Vec2 besideLevel{-88, 14};

const ChestData* FindChestFollowedByAd(int level) {
  const AdsManager* ads = AdsManager::Instance();
  if (!RemoteData::ChestsForcingAds || !ads) return nullptr;
  const auto& chests = RemoteData::ChestsForcingAds->Chests;
  const auto found = std::ranges::find_if(chests, [&](const ChestData& each) { return each.Chest == level; });
  return found != chests.end() && found->ForceAd && ads->CanShowInterAd() ? &*found : nullptr;
}

}  // namespace

void FollowPath::Describe(Type<FollowPath>& type) {
  type.AddFields<&FollowPath::speed>();
  type.AddMethods<&FollowPath::JumpLandingSound>();
}

const IslandPlan& FollowPath::Plan() const { return map->Plan(); }

Vec2 FollowPath::Waypoint(int index) const {
  const auto& road = Plan().road;
  return road[std::clamp(index, 0, static_cast<int>(road.size()) - 1)] + besideLevel;
}

void FollowPath::Setup(MapReferences& newMap, MapFinder& left, MapFinder& right) {
  map = newMap;
  leftFinder = left;
  rightFinder = right;
  anim = Get<Animator>();
  normalScale = Object().LocalScale();
  GetStartPosition();
  Start(&FollowPath::SetStartPosition);
}

// --- Arrival on the map

void FollowPath::GetStartPosition() {
  const LevelMapManager& manager = *LevelMapManager::Instance();
  const int beforeIsland = manager.FirstLevel() - 1;
  const int lastLevel = LevelSeries::islands.LastVisited();
  const bool wasHere = lastLevel > beforeIsland && lastLevel <= beforeIsland + levelsInSeason;
  continueAfterLevel = wasHere && LevelSeries::islands.walksOnAfterWin;
  hasChestAfterLastLevel = wasHere && IsChestOfferedAfter(lastLevel);
  const bool goesOn =
      continueAfterLevel || hasChestAfterLastLevel || (wasHere && ScenesLoader::IsComingFromLevel);
  const int level = goesOn ? lastLevel : LevelSeries::islands.HighestWon() + 1;
  currentLevelIndex = std::clamp(level - beforeIsland, 1, std::max(1, manager.ReachableLevelCount()));
  currentWaypoint = Plan().RoadIndexOf(currentLevelIndex);
}

Routine FollowPath::SetStartPosition() {
  LevelMapManager& manager = *LevelMapManager::Instance();
  Object().SetLocalPosition(Waypoint(currentWaypoint));
  isPlayerPositioned = true;
  manager.LevelBtnsSetInteractable(false);
  if (hasChestAfterLastLevel) manager.ButtonsSetActive(false);
  anim->Play("Base Layer.JumpLanding");
  co_await Seconds(landingTime);

  if (const int next = NextStop(); next != currentLevelIndex) {
    MoveTo(next, false, hasChestAfterLastLevel);
    while (hasChestAfterLastLevel && move.Running()) co_await NextFrame();
  } else {
    LevelSeries::islands.walksOnAfterWin = false;
  }
  manager.OnPostmanArrived();
}

int FollowPath::NextStop() const { return currentLevelIndex + (ShouldProceedToNextLevel() ? 1 : 0); }

// The postman only runs on if the level was won for the first time, or if its chest is still unopened.
bool FollowPath::ShouldProceedToNextLevel() const {
  const LevelMapManager& manager = *LevelMapManager::Instance();
  if (currentLevelIndex >= manager.ReachableLevelCount()) return false;
  const int level = manager.FirstLevel() - 1 + currentLevelIndex;
  const int completed = LevelSeries::islands.HighestWon();
  return (continueAfterLevel && completed == level) || (hasChestAfterLastLevel && level <= completed);
}

// --- Running

void FollowPath::MoveTo(int level, bool openLevelPanel, bool hasChest) {
  const int target = Plan().RoadIndexOf(level);
  move.Stop();
  StopRunning();
  if (Object().LocalPosition() == Waypoint(target)) {
    Show(State::stopRun);
    EndRun(level, openLevelPanel);
    return;
  }
  GetCloseToCameraIfTooFar(target);
  move = Start(&FollowPath::Move, level, openLevelPanel, hasChest);
}

Routine FollowPath::Move(int level, bool openLevelPanel, bool hasChest) {
  if (hasChest) {
    Show(State::idle);
    co_await map->levelButtons[currentLevelIndex - 1]->Get<Level>()->DropChest();
    co_await RunTo(currentWaypoint + IslandPlan::roadPointsToChest);
    co_await OpenChest();
  }
  co_await RunTo(Plan().RoadIndexOf(level));
  SoundManager::PlayOnce("Player_Stop_Running"_sound);
  EndRun(level, openLevelPanel);
}

Routine FollowPath::RunTo(int target) {
  const Vec2 goal = Waypoint(target);
  const double distance = std::abs(goal.x - Object().LocalPosition().x);
  const double pace = std::max(speed, distance / longestRun);
  const double side = goal.x < Object().LocalPosition().x ? -1 : 1;
  Object().SetLocalScale({normalScale.x * side, normalScale.y});
  Show(State::run);
  anim->speed = std::min(1.7, pace / speed);
  runningAudio = SoundManager::PlayEventRepeatable("Player_Running"_sound);

  while (Object().LocalPosition() != goal) {
    const double step = pace * Time::Delta();
    constexpr double dustEvery = 70;
    if ((distanceSinceDust += step) > dustEvery) {
      distanceSinceDust = 0;
      RaiseDust({-side * 30, 14});
    }
    RunToward(target, step);
    co_await NextFrame();
  }
  StopRunning();
  Show(State::stopRun);
}

// Moves the postman by `distance` along the road's waypoints, but not past the target.
void FollowPath::RunToward(int target, double distance) {
  while (distance > 0 && Object().LocalPosition() != Waypoint(target)) {
    const Vec2 next = Waypoint(currentWaypoint), here = Object().LocalPosition();
    const double toNext = Distance(here, next);
    Object().SetLocalPosition(distance < toNext ? here + (next - here) * (distance / toNext) : next);
    distance -= toNext;
    if (distance >= 0 && currentWaypoint != target) currentWaypoint += currentWaypoint < target ? 1 : -1;
  }
}

void FollowPath::StopRunning() {
  anim->speed = 1;
  if (runningAudio) runningAudio->Object().Destroy();
}

void FollowPath::EndRun(int level, bool openLevelPanel) {
  LevelSeries::islands.walksOnAfterWin = false;
  const PlayedLevel here = LevelMapManager::Instance()->LevelAt(level);
  LevelSeries::islands.SetLastVisited(here.number);
  if (openLevelPanel) LevelInfoPanel::Instance()->ShowLevelInfo(here);
}

// If the postman is far outside the view, he starts from its edge instead of running all the way.
void FollowPath::GetCloseToCameraIfTooFar(int target) {
  const Rect seen = map->Seen();
  const double margin = seen.Size().x * 0.2, goal = Waypoint(target).x, here = Object().LocalPosition().x;
  const double edge = std::clamp(here, seen.min.x - margin, seen.max.x + margin);
  if (edge == here || (goal < edge) == (here < edge)) return;
  const auto& road = Plan().road;
  const auto nearest = std::ranges::min_element(
      road, [&](Vec2 a, Vec2 b) { return std::abs(a.x - edge) < std::abs(b.x - edge); });
  currentWaypoint = static_cast<int>(nearest - road.begin());
  Object().SetLocalPosition(Waypoint(currentWaypoint));
}

Routine FollowPath::OpenChest() {
  const int level = LevelMapManager::Instance()->FirstLevel() - 1 + currentLevelIndex;
  SoundManager::PlayOnce("Player_Stop_Running"_sound);
  co_await Seconds(0.7);
  while (PopUp::Topmost()) co_await NextFrame();
  isChestScreenOpen = true;
  UIManager::DisableUI();  // a popup that opened while the menu fades out would end up below the chest
  ScopedHold menu = LevelMapManager::Instance()->HideMenu([this, level] { ShowChest(level); });
  while (isChestScreenOpen || PopUp::Topmost()) co_await NextFrame();
  menu.Release();
  if (const ChestData* ad = FindChestFollowedByAd(level)) {
    mustOfferAdRemoval = ad->NoAdsOffer;
    ScenesLoader::RestartScene(true);
  }
  co_await Seconds(0.3);
}

void FollowPath::ShowChest(int level) {
  LevelSeries::islands.walksOnAfterWin = false;
  map->levelButtons[currentLevelIndex - 1]->Get<Level>()->RemoveChest();
  using namespace LevelChestsConfig;
  const auto goOn = [self = Ref(this)] {
    if (self) self->isChestScreenOpen = false;
  };
  if (LevelChest* gift = FindChestToOpen(level)) {
    SetOpened(level);
    return ChestMenuController::Instance()->Setup(gift->chestType, *gift, true, goOn);
  }
  if (const auto forVideo = FindVideoChest(level)) {
    const auto leave = [level, goOn] {
      // Recorded only now: if the phone ended the game during the video, the chest would be lost.
      SetVideoChestOpened(level);
      goOn();
    };
    return ChestMenuController::Instance()->SetupForVideo(*forVideo, IsLastChanceToOpen(*forVideo, level),
                                                          leave);
  }
  goOn();
  TimedOffers::OpenChest(level);
}

// --- Animation, sounds and dust

void FollowPath::Show(State newState) { anim->SetInteger("state", static_cast<int>(newState)); }

void FollowPath::JumpLandingSound() {
  SoundManager::PlayOnce("PlayerLanding"_sound);
  RaiseDust({-60, 6});
  RaiseDust({60, 6});
}

void FollowPath::RaiseDust(Vec2 direction) const {
  constexpr double time = 0.5;
  SceneObject* dust = Assets::Instantiate("MapDust"_template, {.parent = Object().Parent()});
  if (!dust) return;
  dust->SetLocalPosition(Object().LocalPosition() + direction / 4);
  dust->SetLocalScale({0.5, 0.5});
  Tween::MoveLocal(*dust, dust->LocalPosition() + direction, time);
  Tween::Scale(*dust, {1.1, 1.1}, time);
  Tween::Fade(*dust->Get<Image>(), 0, time).With(Ease::InQuad);
  dust->Destroy(time);
}

void FollowPath::OnFrame() {
  if (!isPlayerPositioned) return;
  const Rect seen = map->Seen();
  const double x = Object().LocalPosition().x;
  leftFinder->Show(x < seen.min.x);
  rightFinder->Show(x > seen.max.x);
}

}  // namespace quill
