// A sound as the game names it: some clips, of which every play picks another, a little louder or higher each
// time.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/ranged_values.h"

namespace quill {

class AudioSource;

class AudioEvent {
 public:
  virtual ~AudioEvent() = default;

  virtual bool HasClips() const = 0;
  virtual const std::vector<std::string>& GetClips() const = 0;
  // Gives the source back, or nothing when there was no clip to play. A source that ends takes its object
  // along, if asked to.
  AudioSource* Play(AudioSource& source, bool loop, bool doDestroy) const;

 protected:
  virtual AudioSource* Invoke(AudioSource& source, bool loop) const = 0;
};

class SimpleAudioEvent final : public AudioEvent {
 public:
  std::vector<std::string> AudioClips;
  RangedFloat Volume{0.5f, 0.75f};
  RangedFloat Pitch{0.95f, 1.05f};

  // What the bake made of the recipe of this name; without clips, after a line in the log, where there is
  // none.
  static SimpleAudioEvent Load(std::string_view name);

  bool HasClips() const override;
  const std::vector<std::string>& GetClips() const override { return AudioClips; }

 protected:
  AudioSource* Invoke(AudioSource& source, bool loop) const override;

 private:
  int NextTake() const;
  mutable int lastTake = -1;
};

}  // namespace quill
