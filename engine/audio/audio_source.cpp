#include "engine/audio/audio_source.h"

#include "engine/audio/audio_clip.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(AudioSource);

void AudioSource::Describe(Type<AudioSource>& type) {
  type.AddFields<&AudioSource::clip, &AudioSource::volume, &AudioSource::pitch, &AudioSource::loop>();
  type.AddMethods<&AudioSource::Play, &AudioSource::Pause, &AudioSource::Resume, &AudioSource::Stop>();
}

void AudioSource::Play() {
  playing = clip.empty() ? nullptr : AudioClip::Find(clip);
  if (!playing) return Stop();
  state = State::Playing;
  StartVoice();
}

void AudioSource::SetVolume(double value) {
  volume = value;
  voice.Set(volume, pitch);
}

void AudioSource::SetPitch(double value) {
  pitch = value;
  voice.Set(volume, pitch);
}

void AudioSource::StartVoice() {
  voice.Start(*playing, position, loop);
  voice.Set(volume, pitch);
}

void AudioSource::Pause() {
  if (state != State::Playing) return;
  state = State::Paused;
  voice.Pause();
}

void AudioSource::Resume() {
  if (state != State::Paused) return;
  state = State::Playing;
  voice.Resume();
}

void AudioSource::Stop() {
  state = State::Stopped;
  position = 0;
  voice.Stop();
}

void AudioSource::SetPlaybackTime(double seconds) {
  position = std::clamp(seconds, 0.0, ClipSeconds());
  if (state == State::Stopped) return;
  StartVoice();
  if (state == State::Paused) voice.Pause();
}

double AudioSource::ClipSeconds() const {
  const AudioClip* found = clip.empty() ? nullptr : AudioClip::Find(clip);
  return found ? found->Seconds() : 0;
}

void AudioSource::OnFrame() {
  if (state != State::Playing || voice.PollDecoding()) return;
  position += Time::RealDelta() * std::abs(pitch);
  if (position < playing->Seconds()) return;
  if (loop) {
    position = std::fmod(position, playing->Seconds());
    return;
  }
  // Don't stop the voice here: it ends by itself, and stopping it could cut off the last samples.
  state = State::Stopped;
  position = 0;
}

}  // namespace quill
