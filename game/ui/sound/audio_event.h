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
  // What the bake made of the recipe of this name; without clips, after a line in the log, where there is
  // none.
  static AudioEvent Load(std::string_view name);

  const std::vector<std::string>& Clips() const { return clips; }
  void Play(AudioSource& source, bool loop = false) const;  // needs a clip

 private:
  int NextTake() const;

  std::vector<std::string> clips;
  RangedFloat volume, pitch;
  mutable int lastTake = -1;
};

}  // namespace quill
