// One reward on its way to the player. It may give several things at once.
#pragma once

#include <optional>
#include <string>

namespace quill {

struct RewardData {
  std::optional<int> Gold;
  std::optional<int> Crystals;
  std::string ItemName;  // of a weapon or a piece of armour; empty: none
  bool NoAds = false;
};

}  // namespace quill
