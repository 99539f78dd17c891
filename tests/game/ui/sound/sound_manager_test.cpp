#include "game/ui/sound/sound_manager.h"
#include "engine/audio/audio_source.h"
#include "game/base/open_scene.h"

#include <fstream>
#include <sndfile.hh>

#include "engine/assets/folders.h"
#include "engine/assets/scenes.h"
#include "engine/audio/audio_clip.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"
#include "game/profile/save/storage.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/ui/sound/hum.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

// Provides sound events of one second and music of three minutes.
class SoundManagerTest : public GameTest {
 protected:
  void SetUp() override {
    std::filesystem::create_directory(folder / "sounds");
    for (const char* each : {"ButtonClick", "Win", "Lose", "Wood_Collision", "Enemy_Scared"}) Write(each, 1);
    for (const char* each : {"MenuMusic", "LevelMusic"}) Write(each, 180);
    SetBakedFolder(folder);
    Storage::Init();
    ScenesLoader::CurrentScene = Scene::MainMenu;

    SceneObject& object = SceneObject::Create("SoundManager");
    World::KeepAcrossScenes(object);
    sounds = &object.Add<SoundManager>();
    for (const char* each : {"ButtonClick", "MenuMusic", "LevelMusic", "Win", "Lose"}) {
      Sound& row = sounds->sounds.emplace_back();
      row.name = std::string(each);
      row.loop = row.name.ends_with("Music");
    }
  }
  void TearDown() override {
    World::Reset();
    AudioClip::FreeAllClips();
    SetBakedFolder(before);
    ScenesLoader::CurrentScene = Scene::GDPRScene;
  }
  void Write(const std::string& name, double seconds) const {
    SndfileHandle file((folder / "sounds" / (name + ".ogg")).string(), SFM_WRITE,
                       SF_FORMAT_OGG | SF_FORMAT_VORBIS, 1, 8000);
    const std::vector<short> silence(static_cast<std::size_t>(8000 * seconds));
    file.write(silence.data(), static_cast<sf_count_t>(silence.size()));
    std::ofstream(folder / "sounds" / (name + ".json")) << fmt::format(
        R"({{ "clips": ["{0}.ogg", "{0}.ogg"], "volume": [0.5, 0.75], "pitch": [1, 1] }})", name);
  }
  AudioSource& Row(std::string_view name) {
    for (Sound& each : sounds->sounds)
      if (each.name == name) return *each.source;
    throw std::out_of_range("no such row");
  }
  static int SoundObjects() {
    int count = 0;
    for (const SceneObject* root : World::Roots()) count += root->name == "Sound";
    return count;
  }
  static void OpenScene(Scene scene) {
    ScenesLoader::CurrentScene = scene;
    Scenes::Loaded().Raise("Test");
  }

  const TestFolder folder;
  std::filesystem::path before = BakedFolder();
  SoundManager* sounds = nullptr;
};

TEST_F(SoundManagerTest, MusicFollowsTheScenes) {
  sounds->Init();
  Play(0.2);
  EXPECT_TRUE(Row("MenuMusic").IsPlaying());
  const double position = Row("MenuMusic").PlaybackTime();
  EXPECT_GT(position, 16);

  OpenScene(Scene::Shop);  // continues without a restart
  EXPECT_EQ(Row("MenuMusic").PlaybackTime(), position);
  OpenScene(Scene::Level);
  Play(1.1);
  EXPECT_FALSE(Row("MenuMusic").IsPlaying());
  EXPECT_TRUE(Row("LevelMusic").IsPlaying());
  OpenScene(Scene::Intro);  // the intro has no music
  Play(1.1);
  EXPECT_FALSE(Row("MenuMusic").IsPlaying() || Row("LevelMusic").IsPlaying());

  sounds->StopMusic();
  OpenScene(Scene::MainMenu);
  EXPECT_FALSE(Row("MenuMusic").IsPlaying());
  sounds->PlayMusic();
  EXPECT_TRUE(Row("MenuMusic").IsPlaying());

  Storage::SetBool("Music", false);  // as after loading another save
  OpenScene(Scene::MainMenu);
  EXPECT_FALSE(Row("MenuMusic").IsPlaying());
}

TEST_F(SoundManagerTest, TunesFadeIntoEachOther) {
  sounds->Init();
  Play(1.1);
  const AudioSource &menu = Row("MenuMusic"), &level = Row("LevelMusic");
  const double position = menu.PlaybackTime();
  OpenScene(Scene::Level);
  Play(0.5);
  for (const AudioSource* each : {&menu, &level}) {
    EXPECT_TRUE(each->IsPlaying());
    EXPECT_NEAR(each->Volume(), 0.5, 0.1);
  }
  OpenScene(Scene::MainMenu);  // the player returns at once
  Play(1.1);
  EXPECT_NEAR(menu.PlaybackTime(), position + 1.6, 0.1) << "the music must continue, not restart";
  EXPECT_EQ(menu.Volume(), 1);
  EXPECT_FALSE(level.IsPlaying());
}

TEST_F(SoundManagerTest, JingleMutesTheMusicOnlyForAWhile) {
  ScenesLoader::CurrentScene = Scene::Level;
  sounds->Init();
  Play(0.2);
  const AudioSource& music = Row("LevelMusic");
  SoundManager::PlayWinSound();
  Play(0.3);
  EXPECT_EQ(music.Volume(), 0);
  SoundManager::PlayLoseSound();
  Play(0.8);
  EXPECT_GT(music.Volume(), 0);
  EXPECT_LT(music.Volume(), 1) << "the music must fade in";
  SoundManager::PlayWinSound();  // must not mistake the faded volume for the normal one
  sounds->StopMusic();
  Play(3);
  sounds->PlayMusic();
  Play(1.1);
  EXPECT_EQ(music.Volume(), 1);
  SoundManager::PlayWinSound();
  Play(0.3);
  OpenScene(Scene::MainMenu);
  Play(3);
  EXPECT_FALSE(music.IsPlaying()) << "the level's music must not return after the player has left the level";
}

TEST_F(SoundManagerTest, LoopingSoundStopsWhenItsObjectIsDestroyed) {
  sounds->Init();
  auto& fan = Add<Hum>();
  fan.sound = "Wood_Collision"_sound;
  const auto hears = [&] {
    Play(0.1);
    const SceneObject* sound = World::FindObject("Sound");
    return sound && sound->Get<AudioSource>()->IsPlaying();
  };
  EXPECT_TRUE(hears());
  const Ref<AudioSource> source = World::FindObject("Sound")->Get<AudioSource>();
  ScopedHold pause = Time::Stop();
  EXPECT_FALSE(hears()) << "the hum must stop while the game is paused";
  pause.Release();
  EXPECT_TRUE(hears());
  EXPECT_TRUE(source) << "the hum must continue where it was paused, not restart";
  pause = Time::Stop();
  sounds->StopSoundFX();
  EXPECT_FALSE(hears());
  pause.Release();
  EXPECT_FALSE(hears()) << "the player has switched the sounds off";
  sounds->PlaySoundFX();
  EXPECT_TRUE(hears());
  Add<Camera>().Object().SetPosition({200, 0});
  EXPECT_FALSE(hears()) << "the hum must not be heard from far away";
  fan.Object().SetPosition({200, 0});
  EXPECT_TRUE(hears());
  fan.Object().Destroy();
  EXPECT_FALSE(hears());
}

TEST_F(SoundManagerTest, SoundsOfTheLevelPauseWithIt) {
  sounds->Init();
  SoundManager::PlayPausable("Wood_Collision"_sound);
  const Ref<AudioSource> storm = World::FindObject("Sound")->Get<AudioSource>();
  Play(0.5);
  ScopedHold pause = Time::Stop();
  Play(3);
  ASSERT_TRUE(storm);
  EXPECT_FALSE(storm->IsPlaying());
  pause.Release();
  Play(0.2);
  EXPECT_TRUE(storm && storm->IsPlaying());
}

TEST_F(SoundManagerTest, SoundEventsPlayOnTheirOwnSources) {
  EXPECT_FALSE(SoundManager::PlayOnce("Wood_Collision"_sound)) << "the sound manager has not started yet";
  sounds->Init();
  const Ref<AudioSource> once = SoundManager::PlayOnce("Wood_Collision"_sound);
  ASSERT_TRUE(once);
  EXPECT_GE(once->Volume(), 0.5);
  EXPECT_LE(once->Volume(), 0.75);
  const Ref<AudioSource> repeated = SoundManager::PlayEventRepeatable("Wood_Collision"_sound);
  Play(1.3);
  EXPECT_FALSE(once);
  EXPECT_TRUE(repeated && repeated->IsPlaying());

  const int objects = SoundObjects();
  SoundManager::PlayScaredSound();
  EXPECT_EQ(SoundObjects(), objects) << "screams of scared enemies must be five seconds apart";
  Play(4);
  SoundManager::PlayScaredSound();
  SoundManager::PlayScaredSound();
  EXPECT_EQ(SoundObjects(), objects + 1);
  Play(1.3);

  sounds->StopSoundFX();
  EXPECT_FALSE(SoundManager::PlayOnce("Wood_Collision"_sound));
  sounds->PlaySoundFX();
  EXPECT_FALSE(SoundManager::PlayOnce("Lightning_Strike"_sound)) << "this sound has no clips in the test";
  EXPECT_FALSE(SoundManager::PlayOnce({}));
  EXPECT_EQ(SoundObjects(), objects) << "a source without a clip must be removed";
}

TEST_F(SoundManagerTest, SoundsOfANewPackCanBePlayedImmediately) {
  sounds->Init();
  Play(0.1);
  EXPECT_FALSE(SoundManager::PlayOnce("ShipSink"_sound));
  Write("ShipSink", 1);
  AssetPacksManager::ended.Raise();
  EXPECT_TRUE(SoundManager::PlayOnce("ShipSink"_sound));
}

TEST_F(SoundManagerTest, FarAndCrowdedCollisionsAreNotHeard) {
  SceneObject& eye = SceneObject::Create("Camera");
  eye.Add<Camera>();
  eye.SetDepth(-50);
  sounds->Init();
  EXPECT_TRUE(SoundManager::PlayOnceAt({86, 0}, "Wood_Collision"_sound));
  EXPECT_FALSE(SoundManager::PlayOnceAt({87, 0}, "Wood_Collision"_sound));
  Play(1.2);
  for (int i = 0; i < 5; ++i) SoundManager::PlayCollision({}, "Wood_Collision"_sound);
  EXPECT_EQ(SoundObjects(), 2);
  Play(0.6);  // half a clip later the next may start
  SoundManager::PlayCollision({}, "Wood_Collision"_sound);
  EXPECT_EQ(SoundObjects(), 3);
}

}  // namespace
}  // namespace quill
