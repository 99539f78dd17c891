// The panel at the end of a level. After a victory it begins with the `StarsPage`, after a defeat with
// consolation gold. Then the buttons that leave the panel appear.
#pragma once

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "game/base/open_scene.h"
#include "game/play/level/level_events.h"

namespace quill {

class CanvasGroup;
class EndgameUIPlayer;
class StarsPage;
class UiFrame;
class WonMoney;

class EndGamePanel final : public Component, public Singleton<EndGamePanel> {
 public:
  static void Describe(Type<EndGamePanel>& type);

  bool wasShown = false;  // the panel opens at most once per level
  bool hasWon = false;

  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  Routine ShowLevelCompletedPanel(bool win, LevelResult result);

  // --- Defeat
  void Defeated(Defeat why, const LevelResult& result);
  Routine ShowDefeat();

  // --- Leaving
  void OnMenuToggled(bool isMenuOpen);
  void TryShowMrecAd();
  Routine AnimateButtons();
  void Continue();
  void RestartLevel();
  void LoadScene(Scene scene);

  ScopedHold shownAd;  // the ad stays visible while this is held

  Ref<SceneObject> panel;
  Ref<quill::CanvasGroup> buttons;    // contains all buttons of the panel
  Ref<UiFrame> column, plate, stand;  // the space beside an ad, with the panel's plate and the figure in it
  Ref<SceneObject> winBanner, loseBanner;
  Ref<SceneObject> ways;  // parent of the buttons that leave the panel
  Ref<Button> continueBtn, restartBtn, retryBtn, mapBtn, shopBtn;
  Ref<SceneObject> hand;
  Ref<EndgameUIPlayer> uiPlayer;
  // `victor` is shown after a defeat: a beet that wears the postman's scarf.
  Ref<SceneObject> uiPlayerGlow, confetti, victor;
  Ref<SceneObject> noShotsLeft;  // message after a defeat for lack of shots
  Ref<StarsPage> firstPage;
  Ref<WonMoney> money;

  bool wasPlayerHidden = false;
};

}  // namespace quill
