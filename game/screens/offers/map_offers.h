// Offers that the map opens by itself: to remove ads, after a forced one, and some packs as soon as the
// player has progressed far enough.
#pragma once

#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace quill {

class MapOffers final : public Component {
 public:
  void OnStart() override;

 private:
  Routine Show();
};

}  // namespace quill
