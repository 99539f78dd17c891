#include "engine/audio/audio_clip.h"

#include <AL/al.h>
#include <sndfile.h>

#include <sndfile.hh>

#include "engine/assets/folders.h"
#include "engine/audio/fill_buffer.h"
#include "engine/data/json.h"
#include "engine/time/worker.h"

namespace quill {

namespace {

std::map<std::string, std::unique_ptr<AudioClip>, std::less<>> clips;

// Clip lengths in seconds by file name, as written by the bake. On the web a length may be needed before its
// sound has been downloaded.
std::optional<Json> lengths;

double ClipLengthFromBake(std::string_view take) {
  if (const auto file = BakedFolder() / "sounds.json"; !lengths)
    lengths = std::filesystem::exists(file) ? ReadJsonFile(file).value_or(Json::object()) : Json::object();
  const auto found = lengths->find(take);
  return found != lengths->end() ? found->get<double>() : 0;
}

}  // namespace

const AudioClip* AudioClip::Find(std::string_view name) {
  if (const auto found = clips.find(name); found != clips.end()) return found->second.get();
  std::filesystem::path file = BakedFile(fmt::format("sounds/{}.ogg", name));
  if (ClipLengthFromBake(name) == 0 && !std::filesystem::exists(file))
    file = BakedFile(fmt::format("sounds/{}-1.ogg", name));
  std::unique_ptr<AudioClip> clip(new AudioClip(std::string(name), file));
  clip->seconds = ClipLengthFromBake(file.stem().string());
  // Cached as null, so that the error is logged only once.
  if (clip->seconds == 0 && !clip->ReadLength()) clip = nullptr;
  return clips.emplace(name, std::move(clip)).first->second.get();
}

bool AudioClip::ReadLength() {
  const SndfileHandle sound(file.string());
  // A truncated file has no known length.
  const bool isWhole = sound.frames() > 0 && sound.frames() < SF_COUNT_MAX;
  if (sound.error() || !isWhole || sound.samplerate() <= 0 || sound.channels() > 2) {
    Log::Error("The sound {} cannot be read: {}", file.string(),
               sound.error() ? sound.strError() : "it is empty or torn");
    return false;
  }
  seconds = static_cast<double>(sound.frames()) / sound.samplerate();
  return true;
}

AudioClip::Samples AudioClip::Decode(const std::filesystem::path& file) {
  SndfileHandle sound(file.string());
  Samples samples{sound.channels(), sound.samplerate(), {}};
  samples.values.resize(static_cast<std::size_t>(sound.frames()) * sound.channels());
  const sf_count_t read = sound.readf(samples.values.data(), sound.frames());
  if (read < sound.frames()) Log::Error("The sound {} ends too early", file.string());
  samples.values.resize(static_cast<std::size_t>(read) * sound.channels());
  return samples;
}

unsigned AudioClip::BufferIfDecoded() const {
  if (buffer) return buffer;
  if (!decoding) decoding = Worker::Run([file = file] { return Decode(file); });
  if (!decoding->HasEnded()) return 0;
  const Samples samples = decoding->await_resume();
  decoding.reset();
  alGenBuffers(1, &buffer);
  FillBuffer(buffer, samples.values, samples.channels, samples.rate);
  return buffer;
}

void AudioClip::FreeIdleSamples() {
  for (const auto& [name, clip] : clips) {
    if (!clip) continue;
    clip->decoding.reset();  // a waiting voice calls BufferIfDecoded() again
    if (!clip->buffer) continue;
    alGetError();
    alDeleteBuffers(1, &clip->buffer);  // fails for buffers that a source still uses
    if (alGetError() == AL_NO_ERROR) clip->buffer = 0;
  }
}

void AudioClip::FreeAllClips() {
  for (const auto& [name, clip] : clips)
    if (clip && clip->buffer) alDeleteBuffers(1, &clip->buffer);
  clips.clear();
  lengths.reset();
}

}  // namespace quill
