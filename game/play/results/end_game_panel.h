// Closes a level: what it was worth after a victory, or a consolation. That is the player's already; the
// panel only shows it, and pays for videos.
#pragma once

#include <vector>

#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/controls.h"
#include "game/base/open_scene.h"
#include "game/play/level/level_events.h"
#include "game/profile/progress/level_result.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class CanvasGroup;
class EndgameUIPlayer;
class OkPopup;
class RewardIncreasedPopup;

class EndGamePanel final : public Component, public One<EndGamePanel> {
 public:
  static void Describe(Type<EndGamePanel>& type);

  bool wasShown = false;  // once in a level
  bool hasWon = false;

  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  void ShowLevelCompletedPanel(bool win, const LevelResult& result);

  // --- Victory
  Routine ShowVictory();
  Routine WaitForButtons();
  void ShowStar(int star);
  Routine ShowChickenBonus();
  void GetRewards();
  void ShowDoubling() const;
  void ReportDoubling();
  void DoubleRewards();
  void RewardDoubled();
  void GetExtra(bool isGold);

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

  void HoldNewsBack();  // the bar waits until the panel has told of it
  void PayMore(int gold, int gems);
  void TellOfMoney(bool isGold, bool isGems);
  void Count(const Ref<Label>& text, int from, int to, double seconds);
  void HurryCounting();

  Hold ad;

  Ref<SceneObject> panel;
  Ref<quill::CanvasGroup> buttons;    // all of the panel's
  Ref<UiFrame> column, plate, stand;  // the room beside an ad; in it the panel's plate and the figure
  Ref<SceneObject> winBanner, loseBanner;
  std::vector<Ref<Image>> stars;
  Ref<Slider> progressBar;
  std::vector<Ref<SceneObject>> chips;  // what each star pays
  Ref<UiFrame> starsParent, yourRewardsText, rewardBox;
  Ref<Label> goldRewardAmount, gemsRewardAmount;
  Ref<SceneObject> gemsParent, chickenBonus;
  Ref<Image> chickenImage;
  Ref<VideoButton> increaseCoinBtn, increaseGemsBtn, doubleRewardsBtn;
  Ref<Button> noThanksBtn, getRewardBtn;
  Ref<SceneObject> ways;  // out of here
  Ref<Button> continueBtn, restartBtn, retryBtn, mapBtn, shopBtn;
  Ref<SceneObject> hand;
  Ref<EndgameUIPlayer> uiPlayer;
  Ref<SceneObject> uiPlayerGlow, confetti, victor;  // the beet with the postman's scarf
  Ref<SceneObject> noShotsLeft;                     // why the level was lost
  Ref<RewardIncreasedPopup> rewardIncreasedPopup;
  Ref<OkPopup> doubledPopup;

  Hold goldNews, gemsNews;
  std::vector<Tween> counting;
  LevelResult result;
  int finalGoldValue = 0, finalGemsValue = 0;  // the result's, and more for videos
  int starsShown = 0;
  bool isFirstPanel = true;
  bool isHurried = false;
  bool wasPlayerHidden = false;
};

}  // namespace quill
