// Plays sounds by name, and stores whether the player wants music and sound effects.
//
//   SoundManager::PlayOnce("Coins"_sound);
//
// The static functions do nothing and return null if there is no sound manager, sound effects are off, or the
// name is empty.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "game/base/manager.h"
#include "game/ui/sound/audio_event.h"

namespace quill {

class AudioSource;
class Music;

// A sound that keeps an audio source of its own: music, the button click or a jingle.
struct Sound {
  static void Describe(Type<Sound>& type);

  SoundName name;
  double volume = 1;
  double pitch = 1;
  bool loop = false;
  Ref<AudioSource> source;
};

class SoundManager final : public Manager, public Singleton<SoundManager> {
 public:
  static void Describe(Type<SoundManager>& type);

  std::vector<Sound> sounds;
  bool canPlayMusic = true;
  bool canPlaySoundFX = true;

  static void PlayClick();  // the sound of a button
  static AudioSource* PlayOnce(const SoundName& sound);
  static AudioSource* PlayOnceAt(Vec2 position, const SoundName& sound);
  // For long sounds of something in the level: they pause and resume with the game.
  static void PlayPausable(const SoundName& sound);
  static bool IsInEarshot(Vec2 position);  // close enough to the camera to be heard
  // Repeats the sound, each time with another clip, until the caller destroys the source's object. `Hum` does
  // that for you.
  static AudioSource* PlayEventRepeatable(const SoundName& sound, double pause = 0);
  // Starts a moment after the explosion that causes the cry and would otherwise drown it out.
  static void PlayDeathCry(Vec2 position, const SoundName& sound);
  // At most two enemies say "Ha?!" within this many seconds. Returns false if this one must keep silent.
  static bool ReserveAlertCry(Vec2 position, double seconds);
  static void PlayScaredSound();  // plays at most once in five seconds
  // For pieces of structures that hit each other. At most two sounds of each material play at a time;
  // otherwise a collapsing house would be one continuous noise.
  static void PlayCollision(Vec2 position, const SoundName& sound);

  static void PlayWinSound();
  static void PlayLoseSound();

  void PlayMusic();
  void StopMusic();
  void PlaySoundFX();
  void StopSoundFX();

 protected:
  void InitManager() override;

 private:
  static SoundManager* InstanceWithEffects();  // null while sound effects are off
  Routine StartAfterDelay();
  Routine PreloadSounds();
  Routine NextClip(Ref<AudioSource> source, SoundName sound, double pause);
  Routine PlayLaterAt(Vec2 position, SoundName sound, double delay);
  void OnActiveSceneChanged();
  void ReadSettings();

  AudioSource* SourceOf(std::string_view name);  // looks up one of `sounds`
  AudioSource* Play(std::string_view name);
  void PlayJingle(std::string_view name, double musicPauseShare);
  const AudioEvent& FindOrLoadEvent(const std::string& name);
  AudioSource* PlayOnNewSource(const SoundName& sound, bool loop = false);

  std::map<std::string, AudioEvent> events;  // loaded on first use
  Ref<Music> music;
  double lastScareAt = 0;  // when an enemy last sounded scared, in game time
};

// Pauses the audio source on the same object while the game is paused.
class AudioSourcePauser final : public Component {
 public:
  void OnFrame() override;

 private:
  bool paused = false;
};

}  // namespace quill
