#include "game/screens/map/tower_map.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/audio/audio_source.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/button.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/map/level_info_panel.h"
#include "game/screens/map/level_map_manager.h"
#include "game/screens/map/map_finder.h"
#include "game/screens/map/princess_controller.h"
#include "game/screens/map/tower_door.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(TowerMap);

namespace {

// The postman climbs 620 units per second, or faster if he would need more than 2.4 seconds.
constexpr double speed = 620, longestClimb = 2.4;
constexpr double eyeLevel = 200;  // the view is centered this far above the postman's feet
constexpr int balcony = LevelSeries::tower.length + 1;

enum { idle = 0, run = 2, stopRun = 3, climb = 4 };  // values of the animator's "state"

}  // namespace

void TowerMap::Describe(Type<TowerMap>& type) {
  type.AddFields<&TowerMap::view, &TowerMap::levels, &TowerMap::way, &TowerMap::postman, &TowerMap::princess,
                 &TowerMap::princessDoor>();
}

void TowerMap::Setup(MapFinder& top, MapFinder& bottom) {
  topFinder = top;
  bottomFinder = bottom;
  for (SceneObject* each : way->Children())
    if (each != postman) stops.push_back(each);
  SetupDoors();
  const bool hasWonAll = LevelSeries::tower.HighestWon() >= LevelSeries::tower.length;
  princessDoor->SetActive(!hasWonAll);
  if (PlayerProgress::PrincessSaved) princess->Object().SetActive(false);
  Start(&TowerMap::Arrive);
}

void TowerMap::SetupDoors() {
  for (int level = 1; level <= LevelSeries::tower.length; ++level) {
    const SceneObject& door = DoorOf(level);
    const LevelState state = LevelMapManager::Instance()->StateOf(level);
    doors.push_back(door.Get<TowerDoor>());
    doors.back()->Setup(level, state);
    MarkerButton& button = *door.Get<MarkerButton>();
    if (state == LevelState::Locked) {
      button.clicked.Add(this, [] { SoundManager::PlayOnce("Locked_Button"_sound); });
      continue;
    }
    button.clicked.Add(this, [this, level] { GoToLevel(level); });
    button.tappedWhileDisabled.Add(this, [this, level] {
      doors[level - 1]->Pop();
      LevelMapManager::Instance()->GoToLevelOnArrival(level);
    });
  }
}

SceneObject& TowerMap::DoorOf(int level) const { return *levels->Child(level - 1); }

void TowerMap::SetInteractable(bool on) {
  for (const Ref<TowerDoor>& each : doors) each->Get<Button>()->SetInteractable(on);
}

void TowerMap::GoToLevel(int level) {
  if (LevelInfoPanel::Instance()->IsPanelOpen()) return;
  SoundManager::PlayOnce("LevelBanner"_sound);
  UIManager::DisableUI();
  doors[level - 1]->Pop();
  climbing.Stop();
  ShortenClimbTo(StopIndexOf(level));
  climbing = Start(&TowerMap::Visit, level);
}

Routine TowerMap::Visit(int level) {
  co_await Climb(StopIndexOf(level));
  LevelSeries::tower.SetLastVisited(level);
  LevelInfoPanel::Instance()->ShowLevelInfo(LevelMapManager::Instance()->LevelAt(level));
}

// --- Arrival

// After a room was won for the first time, the postman climbs on to the next one. From the last room he goes
// to the princess.
Routine TowerMap::Arrive() {
  constexpr double before = 0.4, lookAround = 1.5;
  const int completed = LevelSeries::tower.HighestWon();
  const bool goesOn = LevelSeries::tower.walksOnAfterWin;
  LevelMapManager& manager = *LevelMapManager::Instance();
  const int reachableLevelCount = manager.ReachableLevelCount();
  const int last =
      std::clamp(goesOn || ScenesLoader::IsComingFromLevel ? LevelSeries::tower.LastVisited() : completed + 1,
                 1, std::max(1, reachableLevelCount));
  const bool isFirstVisit = !PlayerProgress::PrincessTowerIntro;
  PlacePostmanAt(isFirstVisit ? 0 : StopIndexOf(last));
  ScrollTo(isFirstVisit ? princess->Object().Parent()->LocalPosition().y : Feet(), 0);

  manager.ButtonsSetActive(false);
  if (isFirstVisit) {  // introduces the princess first
    co_await Seconds(lookAround);
    ScrollToPostman(lookAround);
    co_await Seconds(lookAround);
    PlayerProgress::PrincessTowerIntro = true;
    co_await Climb(StopIndexOf(1));
  } else if (co_await Seconds(before); goesOn && completed == last) {
    followsPostman = true;
    if (last == LevelSeries::tower.length)
      co_await FreePrincess();
    else if (last < reachableLevelCount)
      co_await Climb(StopIndexOf(last + 1));
    followsPostman = false;
  }
  LevelSeries::tower.walksOnAfterWin = false;
  manager.OnPostmanArrived();
}

Routine TowerMap::FreePrincess() {
  if (PlayerProgress::PrincessSaved) co_return;
  co_await Climb(StopIndexOf(balcony));
  co_await princess->GetSaved();
}

// --- View

double TowerMap::ScrollOffsetFor(double height) const {
  const double seen = view->Get<UiFrame>()->Size().y;
  return -std::clamp(height + eyeLevel - seen / 2, 0.0, view->content->Size().y - seen);
}

void TowerMap::ScrollTo(double height, double duration) {
  view->ScrollTo({0, ScrollOffsetFor(height)}, duration, Ease::InOutQuad);
}

void TowerMap::ScrollToPostman(double duration) { ScrollTo(Feet(), duration); }

void TowerMap::OnFrame() {
  if (!PlayerProgress::PrincessTowerIntro) return;  // the princess is being introduced
  constexpr double height = 150;
  const double lowest = -view->content->Position().y, seen = view->Get<UiFrame>()->Size().y;
  topFinder->Show(Feet() > lowest + seen);
  bottomFinder->Show(Feet() + height < lowest);
}

// --- The postman

double TowerMap::Feet() const { return way->LocalPosition().y + postman->LocalPosition().y; }

int TowerMap::StopIndexOf(int level) const {
  const std::string name = level == balcony ? "balcony" : "level " + std::to_string(level);
  const auto stop = std::ranges::find(stops, name, [](const Ref<SceneObject>& each) { return each->name; });
  return static_cast<int>(stop - stops.begin());
}

void TowerMap::PlacePostmanAt(int stop) {
  indexOfStopBelow = indexOfStopAbove = stop;
  postman->SetLocalPosition(stops[stop]->LocalPosition());
}

// If the postman is far away, he starts a few stops from the target instead of climbing all the way.
void TowerMap::ShortenClimbTo(int stop) {
  constexpr int nearby = 6;  // in stops
  if (std::abs(stop - indexOfStopBelow) > 2 * nearby)
    PlacePostmanAt(stop + (indexOfStopBelow < stop ? -nearby : nearby));
}

void TowerMap::Show(int state) { postman->Get<Animator>()->SetInteger("state", state); }

Routine TowerMap::Climb(int stop) {
  StopStepSound();  // a tap may have interrupted the last climb
  const bool isDown = stop <= indexOfStopBelow;
  const int step = isDown ? -1 : 1, first = isDown ? indexOfStopBelow : indexOfStopAbove;
  double length = 0;
  Vec2 from = postman->LocalPosition();
  for (int i = first; i != stop + step; i += step) {
    length += Distance(from, stops[i]->LocalPosition());
    from = stops[i]->LocalPosition();
  }
  if (length == 0) co_return;
  const double pace = std::max(speed, length / longestClimb), size = std::abs(postman->LocalScale().x);
  stepSound = SoundManager::PlayEventRepeatable("Player_Running"_sound);
  for (int next = first; next != stop + step; next += step) {
    const Vec2 goal = stops[next]->LocalPosition();
    const Vec2 toGoal = goal - postman->LocalPosition();
    (isDown ? indexOfStopBelow : indexOfStopAbove) = next;
    if (toGoal == Vec2()) continue;
    const bool isLadder = std::abs(toGoal.x) < 1;
    if (!isLadder) postman->SetLocalScale({toGoal.x < 0 ? -size : size, size});
    Show(isLadder ? climb : run);
    while (postman->LocalPosition() != goal) {
      const Vec2 here = postman->LocalPosition();
      const double left = Distance(here, goal), stride = pace * Time::Delta();
      postman->SetLocalPosition(stride < left ? here + (goal - here) * (stride / left) : goal);
      if (followsPostman) ScrollToPostman(0);
      co_await NextFrame();
    }
    indexOfStopBelow = indexOfStopAbove = next;
  }
  StopStepSound();
  SoundManager::PlayOnce("Player_Stop_Running"_sound);
  Show(stopRun);
}

void TowerMap::StopStepSound() {
  if (stepSound) stepSound->Object().Destroy();
}

}  // namespace quill
