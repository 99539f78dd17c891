// Plays one clip at a time. It plays on in real time while the game is paused; call Pause() for silence. It
// stops when its object is deactivated or destroyed.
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

  double Volume() const { return volume * part; }  // 0 to 1, with the fade applied
  void SetVolume(double value);
  double Pitch() const { return pitch; }  // playback speed, which also changes the tone
  void SetPitch(double value);

  void Play();  // from the current position
  void Pause();
  void Resume();  // only continues a paused clip
  void Stop();    // also returns to the start
  // Fades to a share of the volume, 0 to 1, within these seconds.
  void FadeTo(double newPart, double seconds);
  bool IsPlaying() const { return state == State::Playing; }
  double Position() const { return position; }  // seconds from the start of the clip
  void SetPosition(double seconds);
  double ClipSeconds() const;  // length of the clip, 0 without one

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
