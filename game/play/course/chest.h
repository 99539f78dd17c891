// A chest that stands in a level: a blast opens it, and what it holds flies to the player.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Chest final : public Component {
 public:
  void GetReward();  // once
  bool IsOpened() const { return opened; }

 private:
  void FlyToPlayer();

  bool opened = false;
};

}  // namespace quill
