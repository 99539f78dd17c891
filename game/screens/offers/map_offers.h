// What the map offers by itself: peace from ads after one that nobody could avoid, and some packs as soon as
// the player has come far enough for them.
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
