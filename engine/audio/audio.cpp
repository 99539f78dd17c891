#include "engine/audio/audio.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <cstdlib>

#include "engine/assets/folders.h"
#include "engine/audio/audio_clip.h"
#include "engine/audio/voice.h"
#include "engine/data/log.h"

namespace quill::Audio {

namespace {

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;

constexpr float masterVolume = 1.78f;  // +5 dB; the mix has that much headroom below the limiter

void CallDeviceExtension(const char* extension) {
  using Call = void (*)(ALCdevice*);
  const auto call = device ? reinterpret_cast<Call>(alcGetProcAddress(device, extension)) : nullptr;
  if (call) call(device);
}

}  // namespace

bool Open() {
  if (context) return true;
  setenv("ALSOFT_CONF", (AssetsFolder() / "data/openal.conf").c_str(), /*overwrite=*/0);
  device = alcOpenDevice(nullptr);
  context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (context && alcMakeContextCurrent(context)) {
    alListenerf(AL_GAIN, masterVolume);
    return true;
  }
  Log::Warning("There is no sound device; the game is silent");
  Close();
  return false;
}

void Close() {
  Voice::FreeIdleSources();
  AudioClip::FreeAllClips();
  alcMakeContextCurrent(nullptr);
  if (context) alcDestroyContext(context);
  if (device) alcCloseDevice(device);
  context = nullptr;
  device = nullptr;
}

bool IsOpen() { return context != nullptr; }

void Pause() { CallDeviceExtension("alcDevicePauseSOFT"); }
void Resume() { CallDeviceExtension("alcDeviceResumeSOFT"); }

}  // namespace quill::Audio
