#include "game/ui/sound/music.h"

#include <array>

#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/played.h"

namespace quill {

COMPONENT(Music);

namespace {

// Where phrases begin, in seconds.
constexpr std::array menuMusicTimes{16.67, 33.38, 49.97, 66.47};
constexpr std::array levelMusicTimes{0.0, 24.94, 41.74, 58.42};
constexpr double marchTime = 121.02;

template <std::size_t count>
double OneOf(const std::array<double, count>& times) {
  return times[Random::looks.Range(0, static_cast<int>(count))];
}

}  // namespace

const Ref<AudioSource>& Music::Tune() const { return ScenesLoader::IsInLevel() ? levelMusic : menuMusic; }

void Music::Follow() {
  const bool isInLevel = ScenesLoader::IsInLevel();
  if (const auto& other = isInLevel ? menuMusic : levelMusic) other->Stop();
  const bool isTelling = ScenesLoader::CurrentScene == Scene::Intro;  // a story, in silence
  const bool goesOn = Tune() && Tune()->IsPlaying() && (!isInLevel || isMarch == Played::Now().HasBoss());
  if (!goesOn && !isTelling) Begin();
}

void Music::Begin() {
  const Ref<AudioSource>& tune = Tune();
  if (!tune) return;
  const bool isInLevel = ScenesLoader::IsInLevel();
  if (isInLevel) isMarch = Played::Now().HasBoss();
  tune->SetPosition(!isInLevel ? OneOf(menuMusicTimes) : isMarch ? marchTime : OneOf(levelMusicTimes));
  tune->SetEnabled(true);
  tune->Play();
}

void Music::Stop() {
  for (const Ref<AudioSource>& each : {menuMusic, levelMusic})
    if (each) each->Stop();
}

// A second jingle finds the music silent already, and that is not the volume to go back to.
void Music::GiveWay(double seconds) {
  if (!levelMusic) return;
  if (!levelMusicReset.Running()) levelVolume = levelMusic->Volume();
  levelMusicReset.Stop();
  levelMusic->SetVolume(0);
  levelMusicReset = Start(ResetLevelMusic(seconds));
}

Routine Music::ResetLevelMusic(double delay) {
  co_await Seconds(delay);
  if (levelMusic) levelMusic->SetVolume(levelVolume);
}

}  // namespace quill
