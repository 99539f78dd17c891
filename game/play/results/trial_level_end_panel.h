// The panel at the end of a trial. It offers two packs that contain the tried item; after a victory, the
// shopkeeper offers them once more if the player declines. All buttons lead back to the shop, and if the
// player already owns the item, the shop opens at once.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/button.h"
#include "engine/ui/frame.h"

namespace quill {

class CanvasGroup;
class EndgameUIPlayer;
class PopUp;
class TrialPack;

class TrialLevelEndPanel final : public Component, public Singleton<TrialLevelEndPanel> {
 public:
  static void Describe(Type<TrialLevelEndPanel>& type);

  bool wasShown = false;  // the panel opens at most once per level
  bool hasWon = false;

  void OnStart() override;

 private:
  void ShowTrialCompletedPanel(bool win);
  void ShowPostman(bool on) const;
  void DeclineOffer();
  Routine OpenLastChance();
  static void ReturnToShop();

  Ref<CanvasGroup> Dimming;
  Ref<UiFrame> panel, winPlace;
  Ref<SceneObject> winBanner, loseBanner, areYouSureBanner;
  std::vector<Ref<TrialPack>> packs, lastPacks;
  Ref<Button> noThanksBtn, closeBtn, lastCloseBtn;
  Ref<EndgameUIPlayer> uiPlayer;
  Ref<SceneObject> stand, uiPlayerGlow, shopKeeper, speechBox;
  Ref<PopUp> received;
};

}  // namespace quill
