#include <AL/al.h>
#include <gtest/gtest.h>

#include <fstream>
#include <sndfile.hh>
#include <thread>

#include "engine/assets/folders.h"
#include "engine/audio/audio.h"
#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_source.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"
#include "tests/engine/test_folder.h"

namespace quill {
namespace {

// Provides half a second of a tone as "Beep-1", half a minute as "Tune", and several broken files.
class AudioTest : public testing::Test {
 protected:
  void SetUp() override {
    std::filesystem::create_directory(folder / "sounds");
    SetBakedFolder(folder);
    Write("Beep-1.ogg", 0.5);
    Write("Tune.ogg", 30);
    std::ofstream(folder / "sounds/Text.ogg") << "this is no sound";
    std::ofstream(folder / "sounds/Nothing.ogg");
    Write("Torn.ogg", 2);
    std::filesystem::resize_file(folder / "sounds/Torn.ogg", 3000);
  }
  void TearDown() override {
    World::Reset();
    Audio::Close();
    SetBakedFolder(before);
  }
  void Write(const char* name, double seconds) {
    SndfileHandle file((folder / "sounds" / name).string(), SFM_WRITE, SF_FORMAT_OGG | SF_FORMAT_VORBIS, 1,
                       8000);
    std::vector<short> samples(static_cast<std::size_t>(8000 * seconds));
    for (std::size_t i = 0; i < samples.size(); ++i)
      samples[i] = static_cast<short>(3000 * std::sin(i * 0.3));
    file.write(samples.data(), static_cast<sf_count_t>(samples.size()));
  }
  static void Play(double seconds) {
    for (double passed = 0; passed < seconds - 1e-6; passed += 0.05) RunFrame(0.05);
  }

  const TestFolder folder;
  std::filesystem::path before = BakedFolder();
  AudioSource& source = SceneObject::Create("Speaker").Add<AudioSource>();
};

TEST_F(AudioTest, PausedSoundContinuesFromItsPosition) {
  source.clip = "Beep"_sound;
  EXPECT_NEAR(source.ClipSeconds(), 0.5, 0.01);
  ScopedHold pause = Time::Stop();  // pausing the game doesn't pause sounds
  source.Play();
  Play(0.2);
  source.Pause();
  Play(5);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_NEAR(source.PlaybackTime(), 0.2, 0.001);
  source.Resume();
  Play(0.2);
  EXPECT_TRUE(source.IsPlaying());
  Play(0.2);
  EXPECT_FALSE(source.IsPlaying());
  source.Resume();
  EXPECT_FALSE(source.IsPlaying()) << "Resume() must not restart a sound that has ended";
}

TEST_F(AudioTest, LoopingSoundStartsAtItsPositionAndPlaysAtItsPitch) {
  source.clip = "Beep"_sound;
  source.loop = true;
  source.SetPitch(2);
  source.SetPlaybackTime(0.3);
  source.Play();
  Play(0.2);
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_NEAR(source.PlaybackTime(), 0.2, 0.01);
  source.Object().SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, BrokenFilesAreLoggedOnceAndPlayNothing) {
  for (const std::string name : {"Missing", "Text", "Nothing", "Torn"}) {
    const int errors = Log::ErrorCount();
    source.clip = name;
    source.Play();
    source.Play();
    EXPECT_FALSE(source.IsPlaying()) << name;
    EXPECT_EQ(Log::ErrorCount(), errors + 1) << name;
  }
}

TEST_F(AudioTest, SoundWhoseFileHasNotArrivedYetPlaysSilence) {
  std::ofstream(folder / "sounds.json") << R"({ "Late-1": 0.5 })";
  source.clip = "Late"_sound;
  source.Play();
  Play(0.4);
  EXPECT_TRUE(source.IsPlaying());
  Play(0.2);
  EXPECT_FALSE(source.IsPlaying());
}

// Uses a null output device: short clips and streams pass through the whole sound library.
TEST_F(AudioTest, SoundsReachTheDevice) {
  setenv("ALSOFT_DRIVERS", "null", 1);
  ASSERT_TRUE(Audio::Open());
  for (const std::string name : {"Beep", "Tune"}) {
    source.clip = name;
    source.loop = true;
    source.SetPlaybackTime(0);
    source.Play();
    for (int i = 0; i < 5; ++i) {
      RunFrame(0.02);
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    AudioClip::FreeIdleSamples();
    source.Pause();
    source.Resume();
    source.SetPlaybackTime(source.ClipSeconds() - 0.01);
    EXPECT_TRUE(source.IsPlaying());
  }
}

// Playback starts a tenth of a second before the end of the music and must continue from its beginning.
TEST_F(AudioTest, MusicLoopsAfterItsEnd) {
  setenv("ALSOFT_DRIVERS", "null", 1);
  ASSERT_TRUE(Audio::Open());
  source.clip = "Tune"_sound;
  source.loop = true;
  source.SetPlaybackTime(29.9);
  source.Play();
  const auto isHeard = [] {
    for (ALuint each = 1; each < 100; ++each) {
      ALint state = AL_STOPPED;
      if (alIsSource(each)) alGetSourcei(each, AL_SOURCE_STATE, &state);
      if (state == AL_PLAYING) return true;
    }
    return false;
  };
  std::this_thread::sleep_for(std::chrono::milliseconds(600));
  for (int i = 0; i < 300 && !isHeard(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_TRUE(isHeard());
}

}  // namespace
}  // namespace quill
