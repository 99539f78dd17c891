// Offers that the map opens by itself: the removal of ads after a forced ad, and some packs as soon as the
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
