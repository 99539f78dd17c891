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

  double Volume() const { return volume; }  // 0 to 1
  void SetVolume(double value);
  double Pitch() const { return pitch; }  // playback speed, which also changes the tone
  void SetPitch(double value);

  void Play();  // from the current position
  void Pause();
  void Resume();  // only continues a paused clip
  void Stop();    // also returns to the start
  bool IsPlaying() const { return state == State::Playing; }
  double PlaybackTime() const { return position; }  // seconds from the start of the clip
  void SetPlaybackTime(double seconds);
  double ClipSeconds() const;  // length of the clip, 0 without one

  void OnFrame() override;
  void OnDisable() override { Stop(); }

 private:
  enum class State { Stopped, Playing, Paused };

  void StartVoice();

  double volume = 1;
  double pitch = 1;
  State state = State::Stopped;
  double position = 0;
  const AudioClip* playing = nullptr;
  Voice voice;
};

}  // namespace quill
