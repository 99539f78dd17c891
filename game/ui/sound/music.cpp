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

constexpr double changeTime = 1;                       // seconds in which one tune replaces the other
constexpr double fadeOutTime = 0.2, fadeInTime = 1.5;  // seconds, before and after a jingle

}  // namespace

const Ref<AudioSource>& Music::CurrentTrack() const {
  return ScenesLoader::IsInLevel() ? levelMusic : menuMusic;
}

void Music::UpdateTrack() {
  unmuting.Stop();
  const bool isInLevel = ScenesLoader::IsInLevel();
  if (const auto& other = isInLevel ? menuMusic : levelMusic)
    Fade(*other, 0, changeTime).Then([&other = *other] { other.Stop(); });
  const bool isIntro = ScenesLoader::CurrentScene == Scene::Intro;  // the intro has no music
  const bool goesOn = CurrentTrack() && CurrentTrack()->IsPlaying() &&
                      (!isInLevel || startedAtBossMarch == PlayedLevel::Current().HasBoss());
  if (goesOn)
    Fade(*CurrentTrack(), 1, changeTime);  // the track may have been fading out
  else if (!isIntro)
    StartTrack();
}

void Music::StartTrack() {
  const Ref<AudioSource>& tune = CurrentTrack();
  if (!tune) return;
  const bool isInLevel = ScenesLoader::IsInLevel();
  if (isInLevel) startedAtBossMarch = PlayedLevel::Current().HasBoss();
  tune->SetPlaybackTime(isInLevel && startedAtBossMarch
                            ? marchTime
                            : RandomValue(isInLevel ? levelMusicTimes : menuMusicTimes, Random::cosmetic));
  tune->SetEnabled(true);
  tune->SetVolume(0);
  tune->Play();
  Fade(*tune, 1, changeTime);
}

void Music::Stop() {
  for (const Ref<AudioSource>& each : {menuMusic, levelMusic})
    if (each) each->Stop();
}

void Music::MuteForJingle(double seconds) {
  if (!levelMusic) return;
  Fade(*levelMusic, 0, fadeOutTime);
  unmuting.Stop();
  unmuting = Start(ResetLevelMusic(seconds));
}

Routine Music::ResetLevelMusic(double delay) {
  co_await Seconds(delay);
  Fade(*levelMusic, 1, fadeInTime);
}

Tween& Music::Fade(AudioSource& tune, double volume, double seconds) {
  Tween& fade = &tune == levelMusic ? levelFade : menuFade;
  fade.Kill();
  fade = Tween::Value(&tune, tune.Volume(), volume, seconds, [&tune](double now) { tune.SetVolume(now); });
  return fade.With(Ease::Linear).InRealTime();
}

}  // namespace quill
