// What the main menu opens by itself, one thing after the other: the reward of the reminder that brought the
// player, and offers when the game has been started.
#pragma once

#include "engine/object/component.h"
#include "engine/time/routine.h"
#include "game/profile/save/storage.h"

namespace quill {

class LaunchOffers final : public Component {
 public:
  void OnStart() override;

  static constexpr Storage::Flag areShown{"OpenPacksMenus"};  // since this start; unknown at the very first

 private:
  Routine Greet();
  Routine ShowOffers(bool hasSeenCalendar);
};

}  // namespace quill
