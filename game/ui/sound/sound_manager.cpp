#include "game/ui/sound/sound_manager.h"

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
#include "game/profile/save/storage.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/ui/sound/music.h"

namespace quill {

namespace {

constexpr double scaredTimeLimit = 5;
constexpr double hearingDistance = 100;
constexpr double lastCryDelay = 0.1;
constexpr double oneMoment = 0.12;

// Limits a sound to two at a time, so that it doesn't get too loud.
class TwoAtATime {
 public:
  bool IsFull(double now) {
    std::erase_if(ends, [now](double end) { return end <= now; });
    return ends.size() >= 2;
  }
  void Add(double end) { ends.push_back(end); }

 private:
  std::vector<double> ends;
};

// Limits how often each sound may start, in real time. Otherwise twelve planks that break in one frame would
// drown out everything else.
std::map<std::string, TwoAtATime> recentStarts;
// Limits the sounds of collisions, and the enemies who say "Ha?!". Both limits use game time.
std::map<std::string, TwoAtATime> collisions;
TwoAtATime alertCries;

constexpr Storage::Flag wantsMusic{"Music"}, wantsSoundFX{"SoundFX"};

bool IsOn(const Storage::Flag& choice) { return !choice.Exists() || choice; }

}  // namespace

COMPONENT(SoundManager);
COMPONENT(AudioSourcePauser);

void Sound::Describe(Type<Sound>& type) {
  type.AddFields<&Sound::name, &Sound::volume, &Sound::pitch, &Sound::loop>();
}

void SoundManager::Describe(Type<SoundManager>& type) { type.AddFields<&SoundManager::sounds>(); }

void SoundManager::ReadSettings() {
  canPlayMusic = IsOn(wantsMusic);
  canPlaySoundFX = IsOn(wantsSoundFX);
}

void SoundManager::InitManager() {
  recentStarts.clear();
  ReadSettings();
  for (Sound& each : sounds) {
    if (!each.source) each.source = Object().Add<AudioSource>();
    each.source->clip = each.name;
    each.source->SetVolume(each.volume);
    each.source->SetPitch(each.pitch);
    each.source->loop = each.loop;
  }
  if (!music) music = Object().Add<Music>();
  music->menuMusic = SourceOf("MenuMusic");
  music->levelMusic = SourceOf("LevelMusic");
  Scenes::Loaded().Add(this, &SoundManager::OnActiveSceneChanged);
  AssetPacksManager::ended.Add(this, [this] { events.clear(); });  // a new pack may have other clips
  lastScareAt = Time::Now();
  Start(StartAfterDelay());
  if (Audio::IsOpen()) Start(PreloadSounds());
}

Routine SoundManager::StartAfterDelay() {
  co_await EndOfFrame();
  if (canPlayMusic && ScenesLoader::CurrentScene != Scene::InitScene) music->StartTrack();
}

// Loads the clips of one event per frame, so that the first shots don't stutter.
Routine SoundManager::PreloadSounds() {
  std::error_code missing;
  for (const auto& entry : std::filesystem::directory_iterator(BakedFolder() / "sounds", missing)) {
    if (entry.path().extension() != ".json") continue;
    co_await NextFrame();
    for (const std::string& clip : FindOrLoadEvent(entry.path().stem()).Clips()) AudioClip::Find(clip);
  }
}

void SoundManager::OnActiveSceneChanged() {
  AudioClip::FreeIdleSamples();
  collisions.clear();
  alertCries = {};
  ReadSettings();  // a save from another phone may have been loaded, with the music off
  if (canPlayMusic)
    music->UpdateTrack();
  else
    music->Stop();
}

AudioSource* SoundManager::SourceOf(std::string_view name) {
  for (const Sound& each : sounds)
    if (each.name == name) return each.source.Get();
  Log::Warning("Sound {}not found!", name);
  return nullptr;
}

void SoundManager::PlayClick() {
  if (SoundManager* sounds = Instance()) sounds->Play("ButtonClick");
}

AudioSource* SoundManager::Play(std::string_view name) {
  AudioSource* source = SourceOf(name);
  if (!source || !canPlaySoundFX) return source;
  source->SetEnabled(true);
  source->Play();
  return source;
}

// --- Sound effects

SoundManager* SoundManager::InstanceWithEffects() {
  SoundManager* sounds = Instance();
  return sounds && sounds->IsInited() && sounds->canPlaySoundFX ? sounds : nullptr;
}

const AudioEvent& SoundManager::FindOrLoadEvent(const std::string& name) {
  const auto found = events.find(name);
  return found != events.end() ? found->second : events.emplace(name, AudioEvent::Load(name)).first->second;
}

AudioSource* SoundManager::PlayOnNewSource(const SoundName& sound, bool loop) {
  const AudioEvent& event = FindOrLoadEvent(sound);
  if (event.Clips().empty()) return nullptr;
  auto& source = SceneObject::Create("Sound").Add<AudioSource>();
  event.Play(source, loop);
  return &source;
}

AudioSource* SoundManager::PlayOnce(const SoundName& sound) {
  SoundManager* sounds = InstanceWithEffects();
  if (!sounds || sound.empty()) return nullptr;
  TwoAtATime& alike = recentStarts[sound];
  if (alike.IsFull(Time::RealNow())) return nullptr;
  alike.Add(Time::RealNow() + oneMoment);
  AudioSource* source = sounds->PlayOnNewSource(sound);
  if (source) source->Object().Destroy(source->ClipSeconds());
  return source;
}

void SoundManager::PlayPausable(const SoundName& sound) {
  if (AudioSource* source = PlayOnce(sound)) source->Object().Add<AudioSourcePauser>();
}

AudioSource* SoundManager::PlayOnceAt(Vec2 position, const SoundName& sound) {
  return IsInEarshot(position) ? PlayOnce(sound) : nullptr;
}

bool SoundManager::IsInEarshot(Vec2 position) {
  const Camera* camera = Camera::Main();
  if (!camera) return true;
  const Vec2 offset = position - camera->Object().Position();
  return std::hypot(offset.x, offset.y, camera->Object().Depth()) <= hearingDistance;
}

AudioSource* SoundManager::PlayEventRepeatable(const SoundName& sound, double pause) {
  SoundManager* sounds = InstanceWithEffects();
  if (!sounds || sound.empty()) return nullptr;
  const bool loopsSeamlessly = pause == 0 && sounds->FindOrLoadEvent(sound).Clips().size() == 1;
  AudioSource* source = sounds->PlayOnNewSource(sound, loopsSeamlessly);
  if (source && !loopsSeamlessly) sounds->Start(&SoundManager::NextClip, source, sound, pause);
  return source;
}

Routine SoundManager::NextClip(Ref<AudioSource> source, SoundName sound, double pause) {
  while (source) {
    co_await Seconds(source->ClipSeconds() / std::abs(source->Pitch()));
    // Varied, so that several enemies don't groan in sync.
    if (pause > 0) co_await Seconds(pause * Random::cosmetic.Range(0.75, 1.25));
    if (source) FindOrLoadEvent(sound).Play(*source);
  }
}

void SoundManager::PlayDeathCry(Vec2 position, const SoundName& sound) {
  if (SoundManager* sounds = InstanceWithEffects())
    sounds->Start(&SoundManager::PlayLaterAt, position, sound, lastCryDelay);
}

bool SoundManager::ReserveAlertCry(Vec2 position, double seconds) {
  if (!InstanceWithEffects() || !IsInEarshot(position) || alertCries.IsFull(Time::Now())) return false;
  alertCries.Add(Time::Now() + seconds);
  return true;
}

Routine SoundManager::PlayLaterAt(Vec2 position, SoundName sound, double delay) {
  const Scene scene = ScenesLoader::CurrentScene;
  co_await Seconds(delay);
  if (ScenesLoader::CurrentScene == scene) PlayOnceAt(position, sound);
}

void SoundManager::PlayScaredSound() {
  SoundManager* sounds = InstanceWithEffects();
  if (!sounds || Time::Now() - sounds->lastScareAt <= scaredTimeLimit) return;
  sounds->lastScareAt = Time::Now();
  PlayOnce("Enemy_Scared"_sound);
}

void SoundManager::PlayCollision(Vec2 position, const SoundName& sound) {
  TwoAtATime& alike = collisions[sound];
  if (alike.IsFull(Time::Now())) return;
  if (const AudioSource* source = PlayOnceAt(position, sound))
    alike.Add(Time::Now() + source->ClipSeconds() / 2);
}

// --- Jingles and the player's settings

void SoundManager::PlayWinSound() {
  if (SoundManager* sounds = InstanceWithEffects()) sounds->PlayJingle("Win", 1);
}

void SoundManager::PlayLoseSound() {
  if (SoundManager* sounds = InstanceWithEffects()) sounds->PlayJingle("Lose", 0.5);
}

void SoundManager::PlayJingle(std::string_view name, double musicPauseShare) {
  const AudioSource* jingle = Play(name);
  if (jingle && canPlayMusic) music->MuteForJingle(jingle->ClipSeconds() * musicPauseShare);
}

void SoundManager::PlayMusic() {
  wantsMusic = true;
  canPlayMusic = true;
  music->StartTrack();
}

void SoundManager::StopMusic() {
  wantsMusic = false;
  canPlayMusic = false;
  music->Stop();
}

void SoundManager::PlaySoundFX() {
  wantsSoundFX = true;
  canPlaySoundFX = true;
}

void SoundManager::StopSoundFX() {
  wantsSoundFX = false;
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
