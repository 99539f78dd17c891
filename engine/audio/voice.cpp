#include "engine/audio/voice.h"

#include <AL/al.h>

#include <array>
#include <mutex>
#include <sndfile.hh>

#include "engine/audio/audio.h"
#include "engine/audio/audio_clip.h"
#include "engine/audio/fill_buffer.h"
#include "engine/time/background_task.h"

namespace quill {

namespace {

// Pool of unused OpenAL sources: in browsers, creating one takes longer than playing it.
std::vector<unsigned> idle;

unsigned TakeSource() {
  unsigned source = 0;
  if (!idle.empty()) {
    source = idle.back();
    idle.pop_back();
    return source;
  }
  alGetError();
  alGenSources(1, &source);
  if (alGetError() != AL_NO_ERROR) return 0;  // the device's limit of simultaneous sources is reached
  alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
  return source;
}

}  // namespace

// Streams a long clip on a background thread, which keeps up to a second of sound buffered.
class Voice::Stream {
 public:
  Stream(unsigned source, const std::filesystem::path& file, double position, bool loop)
      : source(source), sound(file.string()), loop(loop) {
    if (sound.error()) return;
    sound.seek(static_cast<sf_count_t>(position * sound.samplerate()), SEEK_SET);
    samples.resize(static_cast<std::size_t>(pieceSeconds * sound.samplerate()) * sound.channels());
    alGenBuffers(pieces, buffers.data());
    free.assign(buffers.begin(), buffers.end());
    feeder = BackgroundTask([this] { return Feed(); });
  }

  ~Stream() {
    feeder = {};
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
    alDeleteBuffers(pieces, buffers.data());
  }

  void SetPaused(bool on) {
    const std::lock_guard guard(lock);
    paused = on;
    on ? alSourcePause(source) : alSourcePlay(source);
  }

 private:
  static constexpr int pieces = 4;
  static constexpr double pieceSeconds = 0.25;
  static constexpr double restSeconds = 0.06;

  std::optional<double> Feed() {
    ALint played = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
    for (; played > 0; --played) alSourceUnqueueBuffers(source, 1, &free.emplace_back());
    if (!free.empty() && FillNext(free.back())) free.pop_back();
    const std::lock_guard guard(lock);
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    // Starts playback after the first buffer, and again after a buffer underrun.
    if (!paused && state != AL_PLAYING && free.size() < pieces) alSourcePlay(source);
    return restSeconds;
  }

  bool FillNext(unsigned buffer) {
    const sf_count_t wanted = static_cast<sf_count_t>(samples.size()) / sound.channels();
    sf_count_t read = sound.readf(samples.data(), wanted);
    if (read < wanted && loop) {
      sound.seek(0, SEEK_SET);
      read += sound.readf(samples.data() + read * sound.channels(), wanted - read);
    }
    if (read == 0) return false;
    FillBuffer(buffer, std::span(samples).first(read * sound.channels()), sound.channels(),
               sound.samplerate());
    alSourceQueueBuffers(source, 1, &buffer);
    return true;
  }

  unsigned source;
  SndfileHandle sound;
  bool loop;
  std::vector<float> samples;
  std::array<unsigned, pieces> buffers{};
  std::vector<unsigned> free;
  std::mutex lock;
  bool paused = false;
  BackgroundTask feeder;  // last, so that it is destroyed first: its thread uses the other members
};

Voice::Voice() = default;
Voice::~Voice() { Stop(); }

void Voice::Start(const AudioClip& clip, double position, bool loop) {
  Stop();
  if (!Audio::IsOpen() || !clip.IsAvailable()) return;
  source = TakeSource();
  if (!source) return;
  alSourcei(source, AL_LOOPING, loop && !clip.IsLong() ? AL_TRUE : AL_FALSE);
  if (clip.IsLong()) {
    stream = std::make_unique<Stream>(source, clip.file, position, loop);
    return;
  }
  awaitedClip = &clip;
  beginning = position;
  PollDecoding();
}

bool Voice::PollDecoding() {
  if (!awaitedClip) return false;
  const unsigned buffer = awaitedClip->BufferIfDecoded();
  if (!buffer) return true;
  awaitedClip = nullptr;
  alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
  alSourcef(source, AL_SEC_OFFSET, static_cast<float>(beginning));
  alSourcePlay(source);
  return false;
}

void Voice::Pause() {
  if (stream)
    stream->SetPaused(true);
  else if (source)
    alSourcePause(source);
}

void Voice::Resume() {
  if (stream)
    stream->SetPaused(false);
  else if (source)
    alSourcePlay(source);
}

void Voice::Stop() {
  stream = nullptr;
  awaitedClip = nullptr;
  if (!source) return;
  alSourceStop(source);
  alSourcei(source, AL_BUFFER, 0);
  idle.push_back(std::exchange(source, 0));
}

void Voice::FreeIdleSources() {
  alDeleteSources(static_cast<ALsizei>(idle.size()), idle.data());
  idle.clear();
}

void Voice::Set(double volume, double pitch) {
  if (!source) return;
  alSourcef(source, AL_GAIN, static_cast<float>(std::clamp(volume, 0.0, 1.0)));
  alSourcef(source, AL_PITCH, static_cast<float>(std::clamp(std::abs(pitch), 0.05, 4.0)));
}

}  // namespace quill
