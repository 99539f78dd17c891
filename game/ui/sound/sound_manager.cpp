#include "game/ui/sound/sound_manager.h"

#include <array>

#include "engine/assets/scenes.h"
#include "engine/audio/audio.h"
#include "engine/audio/audio_clip.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/object/singleton.h"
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
std::map<AudioType, std::vector<double>> collisions;

// When those who wonder were woken, in game time.
std::vector<double> wakings;
constexpr std::size_t wonderersAtOnce = 2;

// When each sound began lately. Two of a kind at one moment are as loud as it should get: twelve planks that
// break in one frame would push everything else down.
std::map<AudioType, std::vector<double>> begun;
constexpr std::size_t beginningsAtOnce = 2;
constexpr double oneMoment = 0.12;

bool BeginsTooOften(AudioType audio) {
  std::vector<double>& times = begun[audio];
  std::erase_if(times, [](double time) { return std::abs(Time::RealNow() - time) >= oneMoment; });
  if (times.size() >= beginningsAtOnce) return true;
  times.push_back(Time::RealNow());
  return false;
}

bool Switch(const char* key) { return !Storage::HasKey(key) || Storage::GetBool(key); }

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
  type.Fields<&Sound::name, &Sound::clip, &Sound::volume, &Sound::pitch, &Sound::loop>();
}

void SoundManager::Describe(Type<SoundManager>& type) { type.Fields<&SoundManager::sounds>(); }

SoundManager* SoundManager::Instance() { return FoundInScene<SoundManager>::Instance(); }

void SoundManager::ReadSwitches() {
  canPlayMusic = Switch("Music");
  canPlaySoundFX = Switch("SoundFX");
}

void SoundManager::InitManager() {
  begun.clear();
  ReadSwitches();
  for (Sound& each : sounds) {
    if (!each.source) each.source = Object().Add<AudioSource>();
    each.source->clip = each.clip;
    each.source->SetVolume(each.volume);
    each.source->SetPitch(each.pitch);
    each.source->loop = each.loop;
  }
  if (!std::exchange(listens, true)) {
    Scenes::Loaded().Add(this, &SoundManager::OnActiveSceneChanged);
    AssetPacksManager::ended.Add(this, &SoundManager::ReinitializeSounds);
  }
  ready = true;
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
  for (const EnumName& each : NamesOf(AudioType())) {
    co_await NextFrame();
    if (each.name == "None" || each.name.starts_with("REUSE")) continue;
    for (const std::string& clip : EventOf(each.name).AudioClips) AudioClip::Find(clip);
  }
}

void SoundManager::OnActiveSceneChanged() {
  AudioClip::ForgetIdle();
  collisions.clear();
  wakings.clear();
  ReadSwitches();
  if (!canPlayMusic) return;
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

const SimpleAudioEvent& SoundManager::EventOf(std::string_view name) {
  const auto found = events.find(name);
  return found != events.end() ? found->second
                               : events.emplace(name, SimpleAudioEvent::Load(name)).first->second;
}

AudioSource* SoundManager::PlayOnNewSource(const AudioEvent& event, bool loop, bool doDestroy) {
  return event.Play(SceneObject::Create("Sound").Add<AudioSource>(), loop, doDestroy);
}

AudioSource* SoundManager::Play(const AudioEvent* sfx) {
  if (!CanPlayEvents() || !sfx) return nullptr;
  AudioSource* source = PlayOnNewSource(*sfx, false);
  if (source) source->Object().Add<AudioSourcePauser>();
  return source;
}

AudioSource* SoundManager::PlayEvent(AudioType audio, bool loop) {
  if (!CanPlayEvents() || audio == AudioType::None || BeginsTooOften(audio)) return nullptr;
  return PlayOnNewSource(EventOf(ToString(audio)), loop);
}

AudioSource* SoundManager::PlayPet(PetAudio audio, bool loop) {
  if (!CanPlayEvents()) return nullptr;
  return PlayOnNewSource(EventOf(ToString(audio)), loop);
}

void SoundManager::PlayOnceAt(Vec2 position, AudioType audio) {
  if (SoundManager* sounds = Instance()) sounds->PlayDistantAudio(position, audio);
}

void SoundManager::PlayLastCry(Vec2 position, AudioType audio) {
  if (SoundManager* sounds = Instance()) sounds->PlayAfterBang(position, audio, lastCryDelay);
}

void SoundManager::PlayWondering(Vec2 position, AudioType audio) {
  SoundManager* sounds = Instance();
  if (!sounds || !IsInEarshot(position)) return;
  std::erase_if(wakings, [](double time) { return std::abs(Time::Now() - time) >= longestWonder; });
  if (wakings.size() >= wonderersAtOnce) return;
  wakings.push_back(Time::Now());
  sounds->PlayAfterBang(position, audio, Random::looks.Range(shortestWonder, longestWonder));
}

void SoundManager::PlayAfterBang(Vec2 position, AudioType audio, double delay) {
  if (CanPlayEvents()) Start(PlayLaterAt(position, audio, delay));
}

Routine SoundManager::PlayLaterAt(Vec2 position, AudioType audio, double delay) {
  const Scene scene = ScenesLoader::CurrentScene;
  co_await Seconds(delay);
  if (ScenesLoader::CurrentScene == scene) PlayDistantAudio(position, audio);
}

AudioSource* SoundManager::PlayDistantAudio(Vec2 position, AudioType audio, bool loop) {
  if (!CanPlayEvents() || audio == AudioType::None) return nullptr;
  if (IsInEarshot(position) && BeginsTooOften(audio)) return nullptr;
  return PlayDistantAudio(position, EventOf(ToString(audio)), loop);
}

AudioSource* SoundManager::PlayDistantAudio(Vec2 position, const AudioEvent& sfx, bool loop) {
  if (!CanPlayEvents()) return nullptr;
  AudioSource* source = PlayOnNewSource(sfx, loop);
  if (source && !IsInEarshot(position)) source->SetVolume(0);
  return source;
}

bool SoundManager::IsInEarshot(Vec2 position) {
  const Camera* camera = Camera::Main();
  if (!camera) return true;
  const Vec2 way = position - camera->Object().Position();
  return std::hypot(way.x, way.y, camera->Object().Depth()) <= hearingDistance;
}

AudioSource* SoundManager::PlayEventRepeatable(AudioType audio, double delay) {
  if (!CanPlayEvents() || audio == AudioType::None) return nullptr;
  const SimpleAudioEvent& event = EventOf(ToString(audio));
  const bool hasNoJoint = event.AudioClips.size() == 1 && delay == 0;
  AudioSource* source = PlayOnNewSource(event, hasNoJoint, false);
  if (source && !hasNoJoint) Start(NextClip(source, audio, delay));
  return source;
}

Routine SoundManager::NextClip(Ref<AudioSource> source, AudioType audio, double delay) {
  while (source) {
    co_await Seconds(source->ClipSeconds() / std::abs(source->Pitch()) + delay);
    if (source) EventOf(ToString(audio)).Play(*source, false, false);
  }
}

void SoundManager::PlayEventDelayed(AudioType audio, bool loop, double delay) {
  if (canPlaySoundFX) Start(PlayLater(audio, loop, delay));
}

Routine SoundManager::PlayLater(AudioType audio, bool loop, double delay) {
  const Scene scene = ScenesLoader::CurrentScene;
  co_await Seconds(delay);
  if (ScenesLoader::CurrentScene == scene) PlayEvent(audio, loop);
}

void SoundManager::OnFrame() { scaredTimer += Time::Delta(); }

AudioSource* SoundManager::PlayScaredSound() {
  if (!ready || scaredTimer <= scaredTimeLimit) return nullptr;
  scaredTimer = 0;
  return PlayEvent(AudioType::Enemy_Scared);
}

void SoundManager::PlayWinSound() { PlayJingle("Win", 1); }
void SoundManager::PlayLoseSound() { PlayJingle("Lose", 0.5); }

void SoundManager::PlayJingle(std::string_view name, double partOfItsLength) {
  if (!canPlaySoundFX) return;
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
  Storage::SetBool("Music", true);
  canPlayMusic = true;
  if (InLevel())
    levelMusic = StartMusic("LevelMusic");
  else
    menuMusic = StartMusic("MenuMusic");
}

void SoundManager::StopMusic() {
  Storage::SetBool("Music", false);
  canPlayMusic = false;
  Stop(InLevel() ? levelMusic : menuMusic);
}

void SoundManager::PlaySoundFX() {
  Storage::SetBool("SoundFX", true);
  canPlaySoundFX = true;
}

void SoundManager::StopSoundFX() {
  Storage::SetBool("SoundFX", false);
  canPlaySoundFX = false;
}

bool SoundManager::HasSound(std::string_view name) {
  Sound* sound = Find(name);
  if (sound && sound->source) sound->source->Play();
  return sound;
}

void SoundManager::Volume(std::string_view name, double value) {
  Sound* sound = Find(name);
  if (!sound)
    Log::Warning("Sound {}not found!", name);
  else if (sound->source)
    sound->source->SetVolume(value);
}

void SoundManager::VolumeZeroAllSound() {
  for (AudioSource* each : World::FindAll<AudioSource>()) each->SetVolume(0);
}
void SoundManager::PauseAllSounds() {
  for (AudioSource* each : World::FindAll<AudioSource>()) each->Pause();
}
void SoundManager::ResumeAllSounds() {
  for (AudioSource* each : World::FindAll<AudioSource>()) each->Resume();
}

void SoundManager::ReinitializeSounds() { events.clear(); }

void SoundManager::PlayCollision(AudioType audio, Vec2 position) {
  std::vector<double>& heard = collisions[audio];
  std::erase_if(heard, [](double until) { return until <= Time::Now(); });
  if (!canPlaySoundFX || heard.size() >= collisionsAtOnce) return;
  const AudioSource* source = PlayDistantAudio(position, audio);
  if (source) heard.push_back(Time::Now() + source->ClipSeconds() / 2);
}

void AudioSourcePauser::OnFrame() {
  const bool standsStill = Time::IsStopped();
  AudioSource* source = Get<AudioSource>();
  if (standsStill == paused || !source) return;
  paused = standsStill;
  paused ? source->Pause() : source->Resume();
}

}  // namespace quill
