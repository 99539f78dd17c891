// What we have to say to a player who comes to the map after certain levels, each once and one at a time.
#pragma once

#include "engine/object/one.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class MapNews final : public Component, public One<MapNews> {
 public:
  static void Describe(Type<MapNews>& type);
  void OnStart() override;

  void ShowRateUsPanel(int wonLevels = 0);  // 0: the player himself asked for it

 private:
  bool OfferToRate(int won);
  void Rate();

  int askedAfter = 0;  // levels
  Ref<PopUp> rateUs, followUs, lastLevelWon;
  Ref<Button> yesBtn, cancelBtn, ourGamesBtn, rateUsBtn;
};

// Takes the player's opinion of the game, whenever he likes.
class LetterBox final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
