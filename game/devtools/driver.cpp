#include "game/devtools/driver.h"

#include <algorithm>

#include "engine/data/random.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "engine/time/worker.h"
#include "engine/ui/interface.h"
#include "game/app/session.h"
#include "game/devtools/developer_tools.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

std::filesystem::path Driver::MakeTemporaryDataFolder() {
  std::string name = std::filesystem::temp_directory_path() / "quillfire-XXXXXX";
  if (!mkdtemp(name.data())) throw std::runtime_error("can't create a folder for the save");
  return name;
}

void Driver::Open(const std::filesystem::path& dataFolder, std::uint64_t seed, std::int64_t localTime) {
  Worker::isSynchronous = true;
  Time::SetLocalTicks(localTime);
  Random::Seed(seed);
  Session::Open({dataFolder});
}

void Driver::Frame() {
  OpenRequestedLevel();
  RunFrame(frameSeconds);
  frameTimes.push_back(static_cast<float>(LastFrameMilliseconds()));
}

bool Driver::IsGameReady() const { return DeveloperTools::IsGameReady(); }

void Driver::OpenRequestedLevel() {
  if (levelToOpen.empty() || !IsGameReady()) return;
  // Cosmetic effects in the menu must not influence how the level looks in screenshots.
  if (Screen::IsOpen()) Random::cosmetic = Random::Stream(1);
  DeveloperTools::EnterLevel(std::exchange(levelToOpen, {}));
}

void Driver::RunFor(double seconds) {
  for (const double end = Time::RealNow() + seconds - frameSeconds / 2; Time::RealNow() < end;) Frame();
}

void Driver::Press(Vec2 at) {
  finger = at;
  Input::FeedDown(0, finger);
  Frame();
}

void Driver::Pull(Vec2 to, double seconds) {
  const Vec2 from = finger;
  const int steps = std::max(1, static_cast<int>(std::lround(seconds / frameSeconds)));
  for (int i = 1; i <= steps; ++i) {
    finger = Lerp(from, to, static_cast<double>(i) / steps);
    Input::FeedMove(0, finger);
    Frame();
  }
}

void Driver::LiftFinger() {
  Input::FeedUp(0, finger);
  Frame();
}

Driver::Drag Driver::DragFor(Vec2 pull) {
  constexpr Vec2 fingerAt{1100, 500};  // start of the pull, for a screen height of 1200
  const Vec2 start = fingerAt * (Screen::Size().y / 1200);
  const Vec2 way =
      FromAngle(pull.x) * (PlayerDynamicHolder::Player()->aim->FullPullDistance() * pull.y / 100);
  return {start, start + Vec2{-way.x, way.y}};
}

void Driver::Shoot(Vec2 pull) {
  constexpr double pullTime = 0.5;
  const Drag way = DragFor(pull);
  Press(way.from);
  Pull(way.to, pullTime);
  LiftFinger();
}

bool Driver::Click(const std::string& name, std::string& failure, double timeout) {
  constexpr double drift = 1;  // pixels per frame; slowly floating buttons can be pressed too
  Vec2 at{-1, -1};
  const bool rests = Until(timeout, [&] {
    const Vec2 before = at;
    if (!Interface::FindClickPoint(name, at, failure)) return false;
    failure = "it is moving";
    return Distance(at, before) < drift;
  });
  if (!rests) return false;
  Press({at.x, Screen::Size().y - at.y});
  LiftFinger();
  if (!Interface::WasLastPressIgnored()) return true;
  failure = "it has just appeared or moved, so the game ignored the tap; wait a second";
  return false;
}

}  // namespace quill
