// A week of rewards. Each day the first one is free and the second costs a video; further ones wait until
// midnight.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class VideoButton;

// A day in the calendar.
class DailyReward final : public Component {
 public:
  static void Describe(Type<DailyReward>& type);

  void ShowAmount(const AdReward& reward);
  void ShowState(bool isDone, bool isNext, const std::string& day);

 private:
  Ref<Image> innerBackground, background;
  Ref<SceneObject> done;
  Ref<Label> quantityText, dayText;
};

class DailyRewardsPopup final : public PopUp, public Singleton<DailyRewardsPopup> {
 public:
  static void Describe(Type<DailyRewardsPopup>& type);

  static constexpr int claimsPerDay = 2;
  static int Day();  // of the player's next reward, counted from 1 and never reset
  static int ClaimsToday();

  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;

  void OnStart() override;
  void OnFrame() override;

 private:
  void ShowDays();
  void ShowButtons();
  void GetReward(bool isDoubled, bool allowDouble);

  std::vector<Ref<DailyReward>> dailyItems;
  Ref<Button> getRewardBtn;
  Ref<VideoButton> x2Btn, nextDayBtn;
  Ref<SceneObject> timer;
  Ref<Label> timerText;
};

}  // namespace quill
