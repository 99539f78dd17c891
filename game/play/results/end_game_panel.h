// Closes a level: its StarsPage after a victory, or a consolation; then the ways out.
#pragma once

#include "engine/object/hold.h"
#include "engine/object/one.h"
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

class EndGamePanel final : public Component, public One<EndGamePanel> {
 public:
  static void Describe(Type<EndGamePanel>& type);

  bool wasShown = false;  // once in a level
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
  void GiveWay(bool toMenu);
  void TryShowMrecAd();
  Routine AnimateButtons();
  void Continue();
  void RestartLevel();
  void LoadScene(Scene scene);

  Hold ad;

  Ref<SceneObject> panel;
  Ref<quill::CanvasGroup> buttons;    // all of the panel's
  Ref<UiFrame> column, plate, stand;  // the room beside an ad; in it the panel's plate and the figure
  Ref<SceneObject> winBanner, loseBanner;
  Ref<SceneObject> ways;  // out of here
  Ref<Button> continueBtn, restartBtn, retryBtn, mapBtn, shopBtn;
  Ref<SceneObject> hand;
  Ref<EndgameUIPlayer> uiPlayer;
  Ref<SceneObject> uiPlayerGlow, confetti, victor;  // the beet with the postman's scarf
  Ref<SceneObject> noShotsLeft;                     // why the level was lost
  Ref<StarsPage> firstPage;
  Ref<WonMoney> money;

  bool wasPlayerHidden = false;
};

}  // namespace quill
