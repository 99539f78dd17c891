// A reward, which may consist of several things.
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
