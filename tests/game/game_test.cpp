#include "tests/game/game_test.h"

#include "engine/assets/scenes.h"
#include "engine/device/preferences.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"
#include "engine/time/date.h"
#include "engine/ui/interface.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/save/storage.h"
#include "game/services/ads/ads_manager.h"

namespace quill {

void GameTest::ResetGame() {
  World::Reset();
  Scenes::Reset();
  Time::Reset();
  // A fixed time of day: tests that move the clock ahead would fail shortly before midnight.
  Time::SetLocalTicks(Date::Now().Midnight().ticks + 12 * 3600 * Time::ticksPerSecond);
  Interface::Reset();
  Preferences::Reset();
  Storage::Reset();
  AdsManager::Reset();
  PlayedLevel::Begin({});
}

void GameTest::Play(double seconds) {
  for (int frames = static_cast<int>(std::lround(seconds * 60)); frames > 0; --frames) RunFrame(1.0 / 60);
}

}  // namespace quill
