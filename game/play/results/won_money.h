// Counts up the gold and gems of a result, and offers more for watching videos. Everything is paid and saved
// before it is shown.
#pragma once

#include <vector>

#include "engine/object/ref_counted_flag.h"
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

  // Call this first. Keeps the money counters at the top unchanged until the gold and gems have been
  // counted up.
  void SetResult(const LevelResult& brought);
  void CountUpGold();
  void CountUpGems();  // first the gems of the level, then those found by the pet
  Routine CountUpConsolation();
  void SkipAnimations();

  // --- For videos
  void OfferDoubling();
  bool IsDoublingOffered() const { return doubleRewardsBtn->Object().ActiveSelf(); }
  void OfferMore();  // offers videos for extra gold and gems, on the second page
  Event<> doubled;

  void OnStart() override;

 private:
  void Init();
  Routine ShowChickenBonus();
  void ShowDoublingAmount() const;
  void ReportDoubling() const;
  void Double();
  void ShowDoubledReward();
  void GiveExtraMoney(bool isGold);

  void FreezeCounters();
  void PayBonus(int gold, int gems);
  void UnfreezeCounters(bool isGold, bool isGems);
  void CountUp(const Ref<Label>& text, int from, int to, double seconds);

  Ref<Label> goldRewardAmount, gemsRewardAmount;
  Ref<SceneObject> gemsParent, chickenBonus;
  Ref<Image> chickenImage;
  Ref<VideoButton> increaseCoinBtn, increaseGemsBtn, doubleRewardsBtn;
  Ref<RewardIncreasedPopup> rewardIncreasedPopup;
  Ref<OkPopup> doubledPopup;

  // While these are held, the money counters don't change.
  ScopedHold holdOnGoldCounter, holdOnGemsCounter;
  std::vector<Tween> countingTweens;
  int finalGoldValue = 0, finalGemsValue = 0;  // of the result, including bonuses for videos
  int gemsFromPet = 0;
  bool isMoreOffered = false;
};

}  // namespace quill
