// The game's sounds: music that follows the scenes, named sounds, and short ones by their AudioType.
//
//   SoundManager::Instance()->PlayEvent(AudioType::Rocket_Explosion);
//
// Music and effects can be switched off by the player; calls then do nothing and give nothing back.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/audio/audio_source.h"
#include "game/base/audio_type.h"
#include "game/base/manager.h"
#include "game/ui/sound/audio_event.h"

namespace quill {

// A row of the table of named sounds, each with a source of its own.
struct Sound {
  static void Describe(Type<Sound>& type);

  std::string name;
  SoundName clip;
  double volume = 1;
  double pitch = 1;
  bool loop = false;
  Ref<AudioSource> source;
};

class SoundManager final : public Manager {
 public:
  static void Describe(Type<SoundManager>& type);
  static SoundManager* Instance();

  std::vector<Sound> sounds;
  bool canPlayMusic = true;
  bool canPlaySoundFX = true;

  bool IsInited() const { return ready; }
  void InitializeManager() { InitManager(); }

  static void PlayClick();  // of a button
  AudioSource* Play(std::string_view name);
  AudioSource* Play(const AudioEvent* sfx);
  AudioSource* PlayEvent(AudioType audio, bool loop = false);
  // For those who don't care whether there is a sound manager.
  static AudioSource* PlayOnce(AudioType audio) {
    return Instance() ? Instance()->PlayEvent(audio) : nullptr;
  }
  static void PlayOnceAt(Vec2 position, AudioType audio);
  // Cries come a moment after the bang that causes them, or it would drown them.
  static void PlayLastCry(Vec2 position, AudioType audio);
  static void PlayWondering(Vec2 position, AudioType audio);  // "Ha?!", of two at most
  AudioSource* PlayPet(PetAudio audio, bool loop = false);
  static bool IsInEarshot(Vec2 position);  // of the camera
  // Silent when it is too far away to be heard.
  AudioSource* PlayDistantAudio(Vec2 position, AudioType audio, bool loop = false);
  AudioSource* PlayDistantAudio(Vec2 position, const AudioEvent& sfx, bool loop = false);
  // Again and again, with other clips, until the caller destroys the source's object. A Hum does.
  AudioSource* PlayEventRepeatable(AudioType audio, double delay = 0);
  void PlayEventDelayed(AudioType audio, bool loop, double delay);
  AudioSource* PlayScaredSound();  // not all at once

  void PlayWinSound();
  void PlayLoseSound();

  void PlayMusic();
  void StopMusic();
  void PlaySoundFX();
  void StopSoundFX();

  bool HasSound(std::string_view name);  // and starts it, whatever the switches say
  void Volume(std::string_view name, double value);
  void VolumeZeroAllSound();
  void PauseAllSounds();
  void ResumeAllSounds();
  void ReinitializeSounds();  // a season's pack may bring others

  // Structures that knock against each other: of each material two sounds at a time, or a falling house would
  // be one long noise. Wood_Collision, Stone_Collision or Metal_Hit.
  void PlayCollision(AudioType audio, Vec2 position);

  void OnFrame() override;

 protected:
  void InitManager() override;

 private:
  Routine StartAfterDelay();
  Routine PrepareSounds();
  Routine NextClip(Ref<AudioSource> source, AudioType audio, double delay);
  Routine PlayLater(AudioType audio, bool loop, double delay);
  void PlayAfterBang(Vec2 position, AudioType audio, double delay);
  Routine PlayLaterAt(Vec2 position, AudioType audio, double delay);
  Routine ResetLevelMusic(double time);
  void OnActiveSceneChanged();
  void ReadSwitches();
  void PlayJingle(std::string_view name, double partOfItsLength);

  Sound* Find(std::string_view name);
  AudioSource* StartMusic(std::string_view name);
  const SimpleAudioEvent& EventOf(std::string_view name);
  AudioSource* PlayOnNewSource(const AudioEvent& event, bool loop, bool doDestroy = true);
  bool CanPlayEvents() const { return ready && canPlaySoundFX; }

  std::map<std::string, SimpleAudioEvent, std::less<>> events;  // read when first played
  Ref<AudioSource> menuMusic, levelMusic;
  bool isBossMusic = false;  // the level's music began with his march
  double levelVolume = 1;
  RoutineHandle levelMusicReset;  // while it runs, a jingle has silenced the level's music
  double scaredTimer = 0;
  bool listens = false;
  bool ready = false;
};

// Falls silent while the game stands still.
class AudioSourcePauser final : public Component {
 public:
  void OnFrame() override;

 private:
  bool paused = false;
};

}  // namespace quill
