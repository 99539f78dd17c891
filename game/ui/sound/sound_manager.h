// The game's sounds, by their names, and the player's switches for them and for the music.
//
//   SoundManager::PlayOnce("Coins"_sound);
//
// Without a sound manager, or when the player has switched them off, calls do nothing and give nothing back.
// So does a sound without a name.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/one.h"
#include "game/base/manager.h"
#include "game/ui/sound/audio_event.h"

namespace quill {

class AudioSource;
class Music;

// Music, the click and the jingles have a source of their own.
struct Sound {
  static void Describe(Type<Sound>& type);

  SoundName name;
  double volume = 1;
  double pitch = 1;
  bool loop = false;
  Ref<AudioSource> source;
};

class SoundManager final : public Manager, public One<SoundManager> {
 public:
  static void Describe(Type<SoundManager>& type);

  std::vector<Sound> sounds;
  bool canPlayMusic = true;
  bool canPlaySoundFX = true;

  static void PlayClick();  // of a button
  static AudioSource* PlayOnce(const SoundName& sound);
  static AudioSource* PlayOnceAt(Vec2 position, const SoundName& sound);
  // A long one, of something that goes on in the level: whoever pauses in the middle hears the rest later.
  static void PlayWithTheGame(const SoundName& sound);
  static bool IsInEarshot(Vec2 position);  // of the camera
  // Again and again, with other clips, until the caller destroys the source's object. A Hum does.
  static AudioSource* PlayEventRepeatable(const SoundName& sound, double pause = 0);
  // Cries come a moment after the bang that causes them, or it would drown them.
  static void PlayLastCry(Vec2 position, const SoundName& sound);
  static void PlayWondering(Vec2 position, const SoundName& sound);  // "Ha?!", of two at most
  static void PlayScaredSound();                                     // not all at once
  // Structures that knock against each other: of each material two sounds at a time, or a falling house would
  // be one long noise.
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
  static SoundManager* WithEffects();  // nothing while none may be heard
  Routine StartAfterDelay();
  Routine PrepareSounds();
  Routine NextClip(Ref<AudioSource> source, SoundName sound, double pause);
  Routine PlayLaterAt(Vec2 position, SoundName sound, double delay);
  void OnActiveSceneChanged();
  void ReadSwitches();

  AudioSource* SourceOf(std::string_view name);  // of those that have one for good
  AudioSource* Play(std::string_view name);
  void PlayJingle(std::string_view name, double partOfItsLength);
  const AudioEvent& EventOf(const std::string& name);
  AudioSource* PlayOnNewSource(const SoundName& sound, bool loop = false);

  std::map<std::string, AudioEvent> events;  // read when first played
  Ref<Music> music;
  double lastScare = 0;  // in game time
};

// Falls silent while the game stands still.
class AudioSourcePauser final : public Component {
 public:
  void OnFrame() override;

 private:
  bool paused = false;
};

}  // namespace quill
