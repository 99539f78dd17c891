// The result's first page: after a victory the stars light up one by one, and what they pay counts up. It
// gives way to the second once the player has decided about twice as much.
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
  void Hurry();                        // by a tap, also the buttons that wait for it
  Routine FingerRests(double latest);  // game time
  Event<> left;

  void OnStart() override;

 private:
  void Init();
  Routine ShowVictory();
  Routine WaitForButtons(double latest);
  void ShowStar(int star);
  void Leave();

  Ref<SceneObject> winBanner;
  std::vector<Ref<Image>> stars;
  Ref<Slider> progressBar;
  std::vector<Ref<SceneObject>> chips;  // what each star pays
  Ref<SceneObject> starsParent, yourRewardsText, rewardBox;
  Ref<Button> noThanksBtn, getRewardBtn;
  Ref<EndgameUIPlayer> uiPlayer;
  Ref<WonMoney> money;

  LevelResult result;
  Tween lighting;
  int starsShown = 0;
  bool isHurried = false;
  double restsFrom = 0;  // the finger that hurries it; game time
  bool hasLeft = false;
};

}  // namespace quill
