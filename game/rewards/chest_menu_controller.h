// The screen on which a chest is opened, reward by reward.
#pragma once

#include <functional>

#include "game/core/singleton.h"
#include "game/persistence/rewards_manager.h"

namespace quill {

class ChestMenuController : public Singleton<ChestMenuController> {
 public:
  // Whatever the chest holds is the player's at once. The scene's menu must be hidden; it is back when
  // onClose comes.
  void Setup(ChestType /*type*/, const ChestRewards& /*rewards*/, bool /*allowDouble*/,
             std::function<void()> onClose) {
    onClose();
  }
};

}  // namespace quill
