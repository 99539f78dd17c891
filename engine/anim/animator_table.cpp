#include "engine/anim/animator_table.h"

#include <algorithm>

namespace quill {

bool Condition::Holds(const std::vector<double>& parameters) const {
  return std::ranges::all_of(words, [&](const Word& word) {
    const double value = parameters[word.parameter];
    bool holds = false;
    switch (word.test) {
      case Test::IsSet:
        holds = value != 0;
        break;
      case Test::Is:
        holds = std::ranges::find(word.values, value) != word.values.end();
        break;
      case Test::Above:
        holds = value > word.values[0];
        break;
      case Test::Below:
        holds = value < word.values[0];
        break;
    }
    return holds != word.negated;
  });
}

int AnimatorLayer::FindState(std::string_view state) const {
  for (std::size_t i = 0; i < states.size(); ++i)
    if (states[i].name == state) return static_cast<int>(i);
  return -1;
}

}  // namespace quill
