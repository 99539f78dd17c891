// An OpenAL source, controlled by an AudioSource. Without an audio device, all functions do nothing.
#pragma once

#include <memory>

namespace quill {

class AudioClip;

class Voice {
 public:
  Voice();
  ~Voice();
  Voice(const Voice&) = delete;
  Voice& operator=(const Voice&) = delete;

  void Start(const AudioClip& clip, double position, bool loop);
  // True while the clip is being decoded. Call it every frame, since it also starts playback.
  bool IsWaiting();
  void Pause();
  void Resume();
  void Stop();
  void Set(double volume, double pitch);

  static void ForgetIdle();  // frees unused OpenAL sources; call before the device closes

 private:
  class Stream;

  unsigned source = 0;
  const AudioClip* awaited = nullptr;
  double beginning = 0;
  std::unique_ptr<Stream> stream;  // for long clips
};

}  // namespace quill
