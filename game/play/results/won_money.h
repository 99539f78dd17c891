// The gold and gems of a result, counted up, and more of both for videos. All of it is the player's before
// the panel tells of it.
#pragma once

#include <vector>

#include "engine/object/hold.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "game/profile/progress/level_result.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class OkPopup;
class RewardIncreasedPopup;

class WonMoney final : public Component {
 public:
  static void Describe(Type<WonMoney>& type);

  void Begin(const LevelResult& brought);  // the purse waits until it has been told
  void CountGold();
  void CountGems();  // with what the hen has found
  Routine CountConsolation();
  void Hurry();

  // --- For videos
  void OfferDoubling();
  bool IsDoublingOffered() const { return doubleRewardsBtn->Object().ActiveSelf(); }
  void OfferMore();  // of each kind, on the second page
  Event<> doubled;

  void OnStart() override;

 private:
  void Init();
  Routine ShowChickenBonus();
  void ShowDoubling() const;
  void ReportDoubling() const;
  void Double();
  void TellOfDoubling();
  void GetExtra(bool isGold);

  void HoldNewsBack();
  void PayMore(int gold, int gems);
  void TellOfMoney(bool isGold, bool isGems);
  void Count(const Ref<Label>& text, int from, int to, double seconds);

  Ref<Label> goldRewardAmount, gemsRewardAmount;
  Ref<SceneObject> gemsParent, chickenBonus;
  Ref<Image> chickenImage;
  Ref<VideoButton> increaseCoinBtn, increaseGemsBtn, doubleRewardsBtn;
  Ref<RewardIncreasedPopup> rewardIncreasedPopup;
  Ref<OkPopup> doubledPopup;

  Hold goldNews, gemsNews;
  std::vector<Tween> counting;
  int finalGoldValue = 0, finalGemsValue = 0;  // the result's, and more for videos
  int gemsOfPet = 0;
  bool isMoreOffered = false;
};

}  // namespace quill
