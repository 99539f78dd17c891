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
  // Starts playback once the clip is decoded, and returns true until then. Call it every frame.
  bool PollDecoding();
  void Pause();
  void Resume();
  void Stop();
  void Set(double volume, double pitch);

  static void FreeIdleSources();  // call before the device closes

 private:
  class Stream;

  unsigned source = 0;
  const AudioClip* awaitedClip = nullptr;
  double beginning = 0;
  std::unique_ptr<Stream> stream;  // for long clips
};

}  // namespace quill
