// Popups that the map opens after certain levels: to rate the game, to follow us, and to congratulate the
// player. Each opens once, and only one at a time.
#pragma once

#include "engine/object/singleton.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class MapNews final : public Component, public Singleton<MapNews> {
 public:
  static void Describe(Type<MapNews>& type);
  void OnStart() override;

  void ShowRateUsPanel(int wonLevels = 0);  // 0 if the player opened the panel

 private:
  // Each function opens its popup if that is due after this many won levels, and returns whether it did.
  bool TryAskForRating(int wonLevels);
  bool TryCongratulate(int wonLevels);
  bool TryAskToFollow(int wonLevels);
  void FadeFeast(float from, float to);
  void Rate();

  // The level after which the rating panel opened by itself (5 or 10), or 0 if the player opened it.
  int ratingLevel = 0;
  Ref<PopUp> rateUs, followUs, lastLevelWon;
  Ref<Button> yesBtn, cancelBtn, ourGamesBtn, rateUsBtn;
};

// A letter box on the map, where the player can rate the game at any time.
class LetterBox final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
