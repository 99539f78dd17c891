// Popups that the main menu opens by itself, one after the other: the reward that a notification promised,
// and offers when the game has been started.
#pragma once

#include "engine/object/component.h"
#include "engine/time/routine.h"
#include "game/profile/save/storage.h"

namespace quill {

class LaunchOffers final : public Component {
 public:
  void OnStart() override;

  // The save first contains this flag at the second start. While the flag is missing, no offers are shown.
  static constexpr Storage::Flag wereShownSinceLaunch{"OpenPacksMenus"};

 private:
  Routine OpenPopups();
  Routine ShowOffers(bool hasSeenCalendar);
};

}  // namespace quill
