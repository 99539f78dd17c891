// The first page of the results screen after a victory: the stars light up one by one, and the gold for them
// is counted. It closes once the player has accepted or declined to double the reward.
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/controls.h"
#include "game/profile/progress/level_result.h"

namespace quill {

class EndgameUIPlayer;
class WonMoney;

class StarsPage final : public Component {
 public:
  static void Describe(Type<StarsPage>& type);

  void Show(const LevelResult& brought, bool hasWon);
  void SkipAnimations();  // skips the animations and the wait for the buttons
  // Waits until the player has stopped tapping, but not beyond `latest`, in game time.
  Routine WaitUntilTappingStops(double latest);
  Event<> closed;

  void OnStart() override;

 private:
  void Init();
  Routine ShowVictory();
  Routine WaitBeforeNextButton(double latest);
  void ShowStar(int star);
  void Close();

  Ref<SceneObject> winBanner;
  std::vector<Ref<Image>> stars;
  Ref<Slider> progressBar;
  std::vector<Ref<SceneObject>> chips;  // labels with the gold for each star
  Ref<SceneObject> starsParent, yourRewardsText, rewardBox;
  Ref<Button> noThanksBtn, getRewardBtn;
  Ref<EndgameUIPlayer> uiPlayer;
  Ref<WonMoney> money;

  LevelResult result;
  Tween starAnimation;
  int starsShown = 0;
  bool skipsAnimations = false;
  double tappingEndsAt = 0;  // game time at which the player counts as having stopped tapping
  bool isClosed = false;
};

}  // namespace quill
