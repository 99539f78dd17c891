// What we have to say to a player who comes to the map after certain levels, each once and one at a time.
#pragma once

#include "game/ui/panels/pop_up.h"

namespace quill {

class MapNews final : public Component {
 public:
  static void Describe(Type<MapNews>& type);
  void OnStart() override;

 private:
  void OfferToRate(int level);

  Ref<PopUp> rateUs, followUs, lastLevelWon;
  Ref<Button> yesBtn, cancelBtn, ourGamesBtn, rateUsBtn;
};

}  // namespace quill
