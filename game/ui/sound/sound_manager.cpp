#include "game/ui/sound/sound_manager.h"

#include <array>

#include "engine/assets/folders.h"
#include "engine/assets/scenes.h"
#include "engine/audio/audio.h"
#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/played.h"
#include "game/profile/save/storage.h"
#include "game/services/phone/asset_packs_manager.h"

namespace quill {

namespace {

// Where a phrase of the tune begins, in seconds.
constexpr std::array menuMusicTimes{16.67, 33.38, 49.97, 66.47};
constexpr std::array levelMusicTimes{0.0, 24.94, 41.74, 58.42};
constexpr double bossMusicTime = 121.02;  // his march
constexpr double scaredTimeLimit = 5;
constexpr double hearingDistance = 100;
constexpr std::size_t collisionsAtOnce = 2;
constexpr double lastCryDelay = 0.1;
constexpr double shortestWonder = 0.35, longestWonder = 0.75;  // from the bang to "Ha?!"

// Until when the collision sounds of each material count, in game time.
std::map<std::string, std::vector<double>> collisions;

// When those who wonder were woken, in game time.
std::vector<double> wakings;
constexpr std::size_t wonderersAtOnce = 2;

// When each sound began lately. Two of a kind at one moment are as loud as it should get: twelve planks that
// break in one frame would push everything else down.
std::map<std::string, std::vector<double>> begun;
constexpr std::size_t beginningsAtOnce = 2;
constexpr double oneMoment = 0.12;

bool BeginsTooOften(const SoundName& sound) {
  std::vector<double>& times = begun[sound];
  std::erase_if(times, [](double time) { return std::abs(Time::RealNow() - time) >= oneMoment; });
  if (times.size() >= beginningsAtOnce) return true;
  times.push_back(Time::RealNow());
  return false;
}

constexpr Storage::Flag music{"Music"}, soundFX{"SoundFX"};

bool IsOn(const Storage::Flag& choice) { return !choice.Exists() || choice; }

bool InLevel() { return ScenesLoader::IsInLevel(); }

template <std::size_t count>
double OneOf(const std::array<double, count>& times) {
  return times[Random::looks.Range(0, static_cast<int>(count))];
}

void Stop(const Ref<AudioSource>& source) {
  if (source) source->Stop();
}

}  // namespace

COMPONENT(SoundManager);
COMPONENT(AudioSourcePauser);

void Sound::Describe(Type<Sound>& type) {
  type.Fields<&Sound::name, &Sound::volume, &Sound::pitch, &Sound::loop>();
}

void SoundManager::Describe(Type<SoundManager>& type) { type.Fields<&SoundManager::sounds>(); }

void SoundManager::ReadSwitches() {
  canPlayMusic = IsOn(music);
  canPlaySoundFX = IsOn(soundFX);
}

void SoundManager::InitManager() {
  begun.clear();
  ReadSwitches();
  for (Sound& each : sounds) {
    if (!each.source) each.source = Object().Add<AudioSource>();
    each.source->clip = each.name;
    each.source->SetVolume(each.volume);
    each.source->SetPitch(each.pitch);
    each.source->loop = each.loop;
  }
  Scenes::Loaded().Add(this, &SoundManager::OnActiveSceneChanged);
  AssetPacksManager::ended.Add(this, [this] { events.clear(); });  // a pack may bring others
  lastScare = Time::Now();
  Start(StartAfterDelay());
  if (Audio::IsOpen()) Start(PrepareSounds());
}

Routine SoundManager::StartAfterDelay() {
  co_await EndOfFrame();
  if (Sound* sound = Find("MenuMusic")) menuMusic = sound->source;
  if (Sound* sound = Find("LevelMusic")) levelMusic = sound->source;
  if (canPlayMusic && ScenesLoader::CurrentScene != Scene::InitScene)
    StartMusic(InLevel() ? "LevelMusic" : "MenuMusic");
}

// Finds one event's clips a frame, so that no first shot has to wait.
Routine SoundManager::PrepareSounds() {
  std::error_code missing;
  for (const auto& entry : std::filesystem::directory_iterator(BakedFolder() / "sounds", missing)) {
    if (entry.path().extension() != ".json") continue;
    co_await NextFrame();
    for (const std::string& clip : EventOf(entry.path().stem()).Clips()) AudioClip::Find(clip);
  }
}

void SoundManager::OnActiveSceneChanged() {
  AudioClip::ForgetIdle();
  collisions.clear();
  wakings.clear();
  ReadSwitches();
  if (!canPlayMusic) {  // another phone's save may have come with the music off
    Stop(menuMusic);
    Stop(levelMusic);
    return;
  }
  if (InLevel()) {
    Stop(menuMusic);
    if (levelMusic && (!levelMusic->IsPlaying() || isBossMusic != Played::Now().HasBoss()))
      StartMusic("LevelMusic");
  } else {
    Stop(levelMusic);
    const bool telling = ScenesLoader::CurrentScene == Scene::Intro;
    if (menuMusic && !menuMusic->IsPlaying() && !telling) StartMusic("MenuMusic");
  }
}

Sound* SoundManager::Find(std::string_view name) {
  for (Sound& each : sounds)
    if (each.name == name) return &each;
  return nullptr;
}

void SoundManager::PlayClick() {
  if (SoundManager* sounds = Instance()) sounds->Play("ButtonClick");
}

AudioSource* SoundManager::Play(std::string_view name) {
  Sound* sound = Find(name);
  if (!sound) {
    Log::Warning("Sound {}not found!", name);
    return nullptr;
  }
  const bool isMusic = name == "MenuMusic" || name == "LevelMusic";
  if (sound->source && (isMusic ? canPlayMusic : canPlaySoundFX)) {
    sound->source->SetEnabled(true);
    sound->source->Play();
  }
  return sound->source.Get();
}

AudioSource* SoundManager::StartMusic(std::string_view name) {
  const bool isLevel = name == "LevelMusic";
  if (isLevel) isBossMusic = Played::Now().HasBoss();
  Sound* sound = Find(name);
  if (sound && sound->source)
    sound->source->SetPosition(!isLevel      ? OneOf(menuMusicTimes)
                               : isBossMusic ? bossMusicTime
                                             : OneOf(levelMusicTimes));
  return Play(name);
}

// --- Effects

SoundManager* SoundManager::WithEffects() {
  SoundManager* sounds = Instance();
  return sounds && sounds->IsInited() && sounds->canPlaySoundFX ? sounds : nullptr;
}

const AudioEvent& SoundManager::EventOf(const std::string& name) {
  const auto found = events.find(name);
  return found != events.end() ? found->second : events.emplace(name, AudioEvent::Load(name)).first->second;
}

AudioSource* SoundManager::PlayOnNewSource(const SoundName& sound, bool loop) {
  const AudioEvent& event = EventOf(sound);
  if (event.Clips().empty()) return nullptr;
  auto& source = SceneObject::Create("Sound").Add<AudioSource>();
  event.Play(source, loop);
  return &source;
}

AudioSource* SoundManager::PlayOnce(const SoundName& sound) {
  SoundManager* sounds = WithEffects();
  if (!sounds || sound.empty() || BeginsTooOften(sound)) return nullptr;
  AudioSource* source = sounds->PlayOnNewSource(sound);
  if (source) source->Object().Destroy(source->ClipSeconds());
  return source;
}

void SoundManager::PlayWithTheGame(const SoundName& sound) {
  if (AudioSource* source = PlayOnce(sound)) source->Object().Add<AudioSourcePauser>();
}

AudioSource* SoundManager::PlayOnceAt(Vec2 position, const SoundName& sound) {
  return IsInEarshot(position) ? PlayOnce(sound) : nullptr;
}

bool SoundManager::IsInEarshot(Vec2 position) {
  const Camera* camera = Camera::Main();
  if (!camera) return true;
  const Vec2 way = position - camera->Object().Position();
  return std::hypot(way.x, way.y, camera->Object().Depth()) <= hearingDistance;
}

AudioSource* SoundManager::PlayEventRepeatable(const SoundName& sound, double pause) {
  SoundManager* sounds = WithEffects();
  if (!sounds || sound.empty()) return nullptr;
  const bool hasNoJoint = pause == 0 && sounds->EventOf(sound).Clips().size() == 1;
  AudioSource* source = sounds->PlayOnNewSource(sound, hasNoJoint);
  if (source && !hasNoJoint) sounds->Start(&SoundManager::NextClip, source, sound, pause);
  return source;
}

Routine SoundManager::NextClip(Ref<AudioSource> source, SoundName sound, double pause) {
  while (source) {
    co_await Seconds(source->ClipSeconds() / std::abs(source->Pitch()) + pause);
    if (source) EventOf(sound).Play(*source);
  }
}

void SoundManager::PlayLastCry(Vec2 position, const SoundName& sound) {
  if (SoundManager* sounds = WithEffects())
    sounds->Start(&SoundManager::PlayLaterAt, position, sound, lastCryDelay);
}

void SoundManager::PlayWondering(Vec2 position, const SoundName& sound) {
  SoundManager* sounds = WithEffects();
  if (!sounds || !IsInEarshot(position)) return;
  std::erase_if(wakings, [](double time) { return std::abs(Time::Now() - time) >= longestWonder; });
  if (wakings.size() >= wonderersAtOnce) return;
  wakings.push_back(Time::Now());
  sounds->Start(&SoundManager::PlayLaterAt, position, sound,
                Random::looks.Range(shortestWonder, longestWonder));
}

Routine SoundManager::PlayLaterAt(Vec2 position, SoundName sound, double delay) {
  const Scene scene = ScenesLoader::CurrentScene;
  co_await Seconds(delay);
  if (ScenesLoader::CurrentScene == scene) PlayOnceAt(position, sound);
}

void SoundManager::PlayScaredSound() {
  SoundManager* sounds = WithEffects();
  if (!sounds || Time::Now() - sounds->lastScare <= scaredTimeLimit) return;
  sounds->lastScare = Time::Now();
  PlayOnce("Enemy_Scared"_sound);
}

void SoundManager::PlayCollision(Vec2 position, const SoundName& sound) {
  std::vector<double>& heard = collisions[sound];
  std::erase_if(heard, [](double until) { return until <= Time::Now(); });
  if (heard.size() >= collisionsAtOnce) return;
  if (const AudioSource* source = PlayOnceAt(position, sound))
    heard.push_back(Time::Now() + source->ClipSeconds() / 2);
}

// --- Jingles, and the player's switches

void SoundManager::PlayWinSound() {
  if (SoundManager* sounds = WithEffects()) sounds->PlayJingle("Win", 1);
}

void SoundManager::PlayLoseSound() {
  if (SoundManager* sounds = WithEffects()) sounds->PlayJingle("Lose", 0.5);
}

void SoundManager::PlayJingle(std::string_view name, double partOfItsLength) {
  const AudioSource* jingle = Play(name);
  if (!jingle || !canPlayMusic || !levelMusic) return;
  // A second jingle finds the music silent already, and that is not the volume to go back to.
  if (!levelMusicReset.Running()) levelVolume = levelMusic->Volume();
  levelMusicReset.Stop();
  levelMusic->SetVolume(0);
  levelMusicReset = Start(ResetLevelMusic(jingle->ClipSeconds() * partOfItsLength));
}

Routine SoundManager::ResetLevelMusic(double time) {
  co_await Seconds(time);
  if (levelMusic) levelMusic->SetVolume(levelVolume);
}

void SoundManager::PlayMusic() {
  music = true;
  canPlayMusic = true;
  if (InLevel())
    levelMusic = StartMusic("LevelMusic");
  else
    menuMusic = StartMusic("MenuMusic");
}

void SoundManager::StopMusic() {
  music = false;
  canPlayMusic = false;
  Stop(InLevel() ? levelMusic : menuMusic);
}

void SoundManager::PlaySoundFX() {
  soundFX = true;
  canPlaySoundFX = true;
}

void SoundManager::StopSoundFX() {
  soundFX = false;
  canPlaySoundFX = false;
}

void AudioSourcePauser::OnFrame() {
  const bool standsStill = Time::IsStopped();
  AudioSource* source = Get<AudioSource>();
  if (standsStill == paused || !source) return;
  paused = standsStill;
  paused ? source->Pause() : source->Resume();
}

}  // namespace quill
