#include "game/app/intro_manager.h"

#include "engine/audio/audio_source.h"
#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/progress/level_series.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(IntroManager);

namespace {

constexpr double leftPage = -10.5;
constexpr double rightPage = 10.5;
constexpr double soundFade = 0.4;  // seconds; the next scene opens only a little later

}  // namespace

void IntroManager::Describe(Type<IntroManager>& type) {
  type.AddFields<&IntroManager::story, &IntroManager::logo, &IntroManager::skip, &IntroManager::skipBtn,
                 &IntroManager::introSound>();
}

void IntroManager::OnStart() {
  skipBtn->clicked.Add(this, &IntroManager::SkipStory);
  AnalyticsEventsManager::IntroStarted();
  LevelSeries::islands.SetLastVisited(1);
  storyRoutine = Start(&IntroManager::Story);
  FadeManager::FadeOutDelayed(*this, FadeManager::usualTime);
}

Routine IntroManager::Story() {
  co_await Seconds(0.6);
  AudioSource& source = *Get<AudioSource>();
  source.clip = introSound;
  source.Play();
  Tween::Fade(*logo, 0, 0.5);
  Tween::MoveX(Picture(0), leftPage, 0.8).Then([this] {
    Tween::MoveX(Picture(1), rightPage, 0.8).After(1.5);
  });
  Tween::Fade(*story[2], 1, 1).After(3.5).Then([this] { Tween::MoveY(Picture(3), 0, 0.4).After(1); });
  co_await Seconds(5.5);
  Tween::Fade(*skip, 1, 1);
  skip->blocksTouches = true;
  co_await Seconds(2);
  FadeOutPictures(0, 3);
  co_await Seconds(1);

  Tween::MoveX(Picture(4), leftPage, 0.6).Then([this] { Tween::MoveX(Picture(5), rightPage, 0.6); });
  Tween::MoveY(Picture(6), 0, 0.4).After(2.5);
  co_await Seconds(6);
  FadeOutPictures(4, 6);
  co_await Seconds(1);

  Tween::MoveY(Picture(7), 0, 0.6).Then([this] { Tween::MoveY(Picture(8), 0, 0.6); });
  Tween::Tint(*story[9], {1, 1, 1, 1}, 0.4).After(3);
  co_await Seconds(6);
  StartFirstLevel();
}

// The story is shown only once, so it pauses while the game is in the background.
void IntroManager::OnFocus(bool hasFocus) { timeStop = hasFocus ? ScopedHold() : Time::Stop(); }

void IntroManager::OnFrame() {
  if (Input::PointerDown()) timeStop.Release();  // continue on a touch even if the focus event is missing
}

void IntroManager::FadeOutPictures(int first, int last) {
  for (int i = first; i <= last; ++i) Tween::Fade(*story[i], 0, 1);
}

void IntroManager::SkipStory() {
  storyRoutine.Stop();
  AnalyticsEventsManager::IntroSkipped();
  Get<AudioSourcePauser>()->SetEnabled(false);  // the loading screen stops the game, but the sound must fade
  AudioSource& sound = *Get<AudioSource>();
  Tween::Value(&sound, 1, 0, soundFade, [&sound](double volume) { sound.SetVolume(volume); }).InRealTime();
  StartFirstLevel();
}

void IntroManager::StartFirstLevel() { ScenesLoader::Play(PlayedLevel::TutorialLevel(), true); }

}  // namespace quill
