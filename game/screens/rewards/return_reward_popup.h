// Gold and gems for a player who came back after a notification.
#pragma once

#include "engine/object/singleton.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class VideoButton;

class ReturnRewardPopup final : public PopUp, public Singleton<ReturnRewardPopup> {
 public:
  static void Describe(Type<ReturnRewardPopup>& type);

  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;

  void OnStart() override;

 private:
  void GetReward(bool isDoubled);

  Ref<SceneObject> goldAmount, gemsAmount;
  Ref<Button> getRewardBtn;
  Ref<VideoButton> doubleRewardBtn;
  int gold = 0, gems = 0;
  bool isRewardTaken = false;
  ChestRewards rewards;  // the exact amounts that are shown
};

}  // namespace quill
