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

  // The save doesn't contain this flag until the second start, so the first start shows no offers.
  static constexpr Storage::Flag wereShownSinceStart{"OpenPacksMenus"};

 private:
  Routine OpenPopups();
  Routine ShowOffers(bool hasSeenCalendar);
};

}  // namespace quill
