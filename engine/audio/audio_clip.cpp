#include "engine/audio/audio_clip.h"

#include <AL/al.h>
#include <sndfile.h>

#include <sndfile.hh>
#include <thread>

#include "engine/assets/folders.h"
#include "engine/audio/audio.h"

namespace quill {

namespace {

std::map<std::string, std::unique_ptr<AudioClip>, std::less<>> clips;
std::jthread preparing;

}  // namespace

const AudioClip* AudioClip::Find(std::string_view name) {
  if (const auto found = clips.find(name); found != clips.end()) return found->second.get();
  std::filesystem::path file = BakedFile(fmt::format("sounds/{}.ogg", name));
  if (!std::filesystem::exists(file)) file = BakedFile(fmt::format("sounds/{}-1.ogg", name));
  std::unique_ptr<AudioClip> clip(new AudioClip(std::string(name), file));
  if (!clip->ReadLength()) clip = nullptr;  // remembered, so that the log names it once
  return clips.emplace(name, std::move(clip)).first->second.get();
}

bool AudioClip::ReadLength() {
  const SndfileHandle sound(file.string());
  if (sound.error() || sound.frames() <= 0 || sound.samplerate() <= 0 || sound.channels() > 2) {
    Log::Error("The sound {} cannot be read: {}", file.string(),
               sound.error() ? sound.strError() : "it is empty");
    return false;
  }
  seconds = static_cast<double>(sound.frames()) / sound.samplerate();
  return true;
}

unsigned AudioClip::Buffer() const {
  std::call_once(decoding, [this] {
    SndfileHandle sound(file.string());
    std::vector<short> samples(static_cast<std::size_t>(sound.frames()) * sound.channels());
    const sf_count_t read = sound.readf(samples.data(), sound.frames());
    if (read < sound.frames()) Log::Error("The sound {} ends too early", file.string());
    alGenBuffers(1, &buffer);
    alBufferData(buffer, sound.channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(read * sound.channels() * sizeof(short)), sound.samplerate());
  });
  return buffer;
}

void AudioClip::Prepare(std::vector<const AudioClip*> wanted) {
  if (!Audio::IsOpen()) return;
  preparing = std::jthread([wanted = std::move(wanted)](std::stop_token stop) {
    for (const AudioClip* clip : wanted) {
      if (stop.stop_requested()) return;
      if (clip && !clip->IsLong()) clip->Buffer();
    }
  });
}

void AudioClip::ForgetAll() {
  preparing = {};
  for (const auto& [name, clip] : clips)
    if (clip && clip->buffer) alDeleteBuffers(1, &clip->buffer);
  clips.clear();
}

}  // namespace quill
