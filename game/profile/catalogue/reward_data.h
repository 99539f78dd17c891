// A reward: gold, gems, an item, the removal of ads, or several of these.
#pragma once

#include <optional>
#include <string>

namespace quill {

struct RewardData {
  std::optional<int> Gold;
  std::optional<int> Crystals;
  std::string ItemName;  // a weapon or a piece of armor; empty: none
  bool NoAds = false;
};

}  // namespace quill
