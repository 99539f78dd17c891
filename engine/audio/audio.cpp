#include "engine/audio/audio.h"

#include <AL/alc.h>

#include "engine/audio/audio_clip.h"
#include "engine/data/log.h"

namespace quill::Audio {

namespace {

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;

}  // namespace

bool Open() {
  if (context) return true;
  device = alcOpenDevice(nullptr);
  context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (context && alcMakeContextCurrent(context)) return true;
  Log::Warning("There is no sound device; the game is silent");
  Close();
  return false;
}

void Close() {
  AudioClip::ForgetAll();
  alcMakeContextCurrent(nullptr);
  if (context) alcDestroyContext(context);
  if (device) alcCloseDevice(device);
  context = nullptr;
  device = nullptr;
}

bool IsOpen() { return context != nullptr; }

}  // namespace quill::Audio
