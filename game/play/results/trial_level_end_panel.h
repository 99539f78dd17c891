// Ends a trial, won or lost: two packs with what was tried; after a victory the shopkeeper has a last word;
// and all ways lead back to the shop. Whoever has the item by then goes there at once.
#pragma once

#include "engine/object/one.h"
#include "engine/ui/button.h"
#include "engine/ui/frame.h"

namespace quill {

class EndgameUIPlayer;
class PopUp;
class TrialPack;

class TrialLevelEndPanel final : public Component, public One<TrialLevelEndPanel> {
 public:
  static void Describe(Type<TrialLevelEndPanel>& type);

  bool wasShown = false;  // once in a level
  bool hasWon = false;

  void OnStart() override;

 private:
  void ShowTrialCompletedPanel(bool win);
  void ShowFigure(bool on) const;
  void GoOn();
  Routine OpenLastChance();
  static void ReturnToShop();

  Ref<SceneObject> Dimming;
  Ref<UiFrame> panel, winPlace;
  Ref<SceneObject> winBanner, loseBanner, areYouSureBanner;
  std::vector<Ref<TrialPack>> packs, lastPacks;
  Ref<Button> noThanksBtn, closeBtn, lastCloseBtn;
  Ref<EndgameUIPlayer> uiPlayer;
  Ref<SceneObject> uiPlayerGlow, shopKeeper, speechBox;
  Ref<PopUp> received;
};

}  // namespace quill
