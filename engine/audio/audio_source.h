// Plays one clip at a time. Its time is the game's real time, paused games included: whoever wants silence
// then pauses it. Destroying or deactivating its object stops it.
#pragma once

#include "engine/assets/names.h"
#include "engine/audio/voice.h"
#include "engine/object/component.h"

namespace quill {

class AudioClip;

class AudioSource final : public Component {
 public:
  static void Describe(Type<AudioSource>& type);

  SoundName clip;
  bool loop = false;

  double Volume() const { return volume * part; }  // 0 to 1, as it is heard
  void SetVolume(double value);
  double Pitch() const { return pitch; }  // speed, and with it the tone
  void SetPitch(double value);

  void Play();  // from the set position
  void Pause();
  void Resume();  // goes on if it was paused
  void Stop();    // and goes back to the beginning
  // Only this part of its volume is heard, or all of it again; it gets there within these seconds.
  void FadeTo(double newPart, double seconds);
  bool IsPlaying() const { return state == State::Playing; }
  double Position() const { return position; }  // seconds into the clip
  void SetPosition(double seconds);
  double ClipSeconds() const;  // 0 without a clip

  void OnFrame() override;
  void OnDisable() override { Stop(); }

 private:
  enum class State { Stopped, Playing, Paused };

  void StartVoice();
  void SetVoice() { voice.Set(volume * part, pitch); }

  double volume = 1;
  double part = 1, wantedPart = 1, partASecond = 0;
  double pitch = 1;
  State state = State::Stopped;
  double position = 0;
  const AudioClip* playing = nullptr;
  Voice voice;
};

}  // namespace quill
