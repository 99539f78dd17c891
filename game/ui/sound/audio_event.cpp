#include "game/ui/sound/audio_event.h"

#include "engine/assets/folders.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"

namespace quill {

AudioSource* AudioEvent::Play(AudioSource& source, bool loop, bool doDestroy) const {
  AudioSource* played = Invoke(source, loop);
  if (!played)
    source.Object().Destroy();  // nobody would
  else if (doDestroy && !loop)
    source.Object().Destroy(source.ClipSeconds());
  return played;
}

SimpleAudioEvent SimpleAudioEvent::Load(std::string_view name) {
  SimpleAudioEvent event;
  const auto file = BakedFile(fmt::format("sounds/{}.json", name));
  const std::optional<Json> text = ReadJsonFile(file);
  if (!text) return event;
  try {
    event.AudioClips = text->at("clips").get<std::vector<std::string>>();
    for (std::string& clip : event.AudioClips) clip = std::filesystem::path(clip).stem();
    event.Volume = {text->at("volume").at(0), text->at("volume").at(1)};
    event.Pitch = {text->at("pitch").at(0), text->at("pitch").at(1)};
  } catch (const Json::exception& error) {
    Log::Error("{}: {}", file.string(), error.what());
    event.AudioClips.clear();
  }
  return event;
}

bool SimpleAudioEvent::HasClips() const {
  if (AudioClips.empty()) Log::Error("The audio event has no audio clips");
  return !AudioClips.empty();
}

// Never the last one again: two equal takes at one moment ring hollow.
int SimpleAudioEvent::NextTake() const {
  const int takes = static_cast<int>(AudioClips.size());
  if (lastTake < 0 || takes == 1) return lastTake = Random::looks.Range(0, takes);
  return lastTake = (lastTake + Random::looks.Range(1, takes)) % takes;
}

AudioSource* SimpleAudioEvent::Invoke(AudioSource& source, bool loop) const {
  if (AudioClips.empty()) return nullptr;
  source.clip = AudioClips[NextTake()];
  source.SetVolume(Volume.GetRandomValue(Random::looks));
  source.SetPitch(Pitch.GetRandomValue(Random::looks));
  source.loop = loop;
  source.Play();
  return &source;
}

}  // namespace quill
