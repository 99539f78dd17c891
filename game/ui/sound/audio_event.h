// A named sound effect with one or more clips. Each time it plays, it picks a clip and varies its volume and
// pitch a little.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/ranged_values.h"

namespace quill {

class AudioSource;

class AudioEvent {
 public:
  // Reads the baked sound of this name. If that fails, it logs the error and returns an event without clips.
  static AudioEvent Load(std::string_view name);

  const std::vector<std::string>& Clips() const { return clips; }
  void Play(AudioSource& source, bool loop = false) const;  // requires at least one clip

 private:
  int NextClip() const;

  std::vector<std::string> clips;
  RangedFloat volume, pitch;
  mutable int lastClip = -1;
};

}  // namespace quill
