#include "game/ui/sound/audio_event.h"

#include "engine/assets/folders.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"

namespace quill {

AudioEvent AudioEvent::Load(std::string_view name) {
  AudioEvent event;
  const auto file = BakedFile(fmt::format("sounds/{}.json", name));
  const std::optional<Json> text = ReadJsonFile(file);
  if (!text) return event;
  try {
    event.volume = {text->at("volume").at(0), text->at("volume").at(1)};
    event.pitch = {text->at("pitch").at(0), text->at("pitch").at(1)};
    for (const std::filesystem::path clip : text->at("clips").get<std::vector<std::string>>())
      event.clips.push_back(clip.stem());
  } catch (const Json::exception& error) {
    Log::Error("{}: {}", file.string(), error.what());
  }
  return event;
}

// Never picks the same clip twice in a row: two identical clips played together sound hollow.
int AudioEvent::NextClip() const {
  const int takes = static_cast<int>(clips.size());
  if (lastClip < 0 || takes == 1) return lastClip = Random::cosmetic.Range(0, takes);
  return lastClip = (lastClip + Random::cosmetic.Range(1, takes)) % takes;
}

void AudioEvent::Play(AudioSource& source, bool loop) const {
  source.clip = clips[NextClip()];
  source.SetVolume(volume.GetRandomValue(Random::cosmetic));
  source.SetPitch(pitch.GetRandomValue(Random::cosmetic));
  source.loop = loop;
  source.Play();
}

}  // namespace quill
