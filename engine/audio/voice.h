// One sound on its way to the loudspeaker. AudioSource decides when and how it plays; without a device every
// call does nothing.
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
  bool IsWaiting();  // for the clip to be unpacked; ask every frame, since it begins as soon as it can
  void Pause();
  void Resume();
  void Stop();
  void Set(double volume, double pitch);

  static void ForgetIdle();  // when the device closes

 private:
  class Stream;

  unsigned source = 0;
  const AudioClip* awaited = nullptr;
  double beginning = 0;
  std::unique_ptr<Stream> stream;  // for long clips
};

}  // namespace quill
