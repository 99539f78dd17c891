#include "game/ui/sound/music.h"

#include <array>

#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(Music);

namespace {

// Where musical phrases begin, in seconds.
constexpr std::array menuMusicTimes{16.67, 33.38, 49.97, 66.47};
constexpr std::array levelMusicTimes{0.0, 24.94, 41.74, 58.42};
constexpr double marchTime = 121.02;

constexpr double leaving = 0.2, returning = 1.5;  // seconds of fading before and after a jingle

// Picks a random section, but never the same one twice in a row.
template <std::size_t count>
double AnotherOf(const std::array<double, count>& times, int& last) {
  const int all = static_cast<int>(count);
  last = last < 0 ? Random::cosmetic.Range(0, all) : (last + Random::cosmetic.Range(1, all)) % all;
  return times[last];
}

}  // namespace

const Ref<AudioSource>& Music::Tune() const { return ScenesLoader::IsInLevel() ? levelMusic : menuMusic; }

void Music::Follow() {
  const bool isInLevel = ScenesLoader::IsInLevel();
  if (const auto& other = isInLevel ? menuMusic : levelMusic) other->Stop();
  const bool isIntro = ScenesLoader::CurrentScene == Scene::Intro;  // the intro has no music
  const bool goesOn =
      Tune() && Tune()->IsPlaying() && (!isInLevel || isMarch == PlayedLevel::Current().HasBoss());
  if (!goesOn && !isIntro) Begin();
}

void Music::Begin() {
  const Ref<AudioSource>& tune = Tune();
  if (!tune) return;
  const bool isInLevel = ScenesLoader::IsInLevel();
  if (isInLevel) isMarch = PlayedLevel::Current().HasBoss();
  tune->SetPosition(!isInLevel ? AnotherOf(menuMusicTimes, lastInMenus)
                    : isMarch  ? marchTime
                               : AnotherOf(levelMusicTimes, lastInLevels));
  tune->SetEnabled(true);
  tune->Play();
}

void Music::Stop() {
  for (const Ref<AudioSource>& each : {menuMusic, levelMusic})
    if (each) each->Stop();
}

void Music::GiveWay(double seconds) {
  if (!levelMusic) return;
  levelMusic->FadeTo(0, leaving);
  levelMusicReturn.Stop();
  levelMusicReturn = Start(ResetLevelMusic(seconds));
}

Routine Music::ResetLevelMusic(double delay) {
  co_await Seconds(delay);
  if (levelMusic) levelMusic->FadeTo(1, returning);
}

}  // namespace quill
