// A chest beside the map's road whose contents cost a video. Left behind, it waits once more, some levels on.
#pragma once

#include "engine/object/singleton.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class RewardContainer;
class UIChest;
class VideoButton;

class VideoChestPopup final : public PopUp, public FoundInScene<VideoChestPopup> {
 public:
  static void Describe(Type<VideoChestPopup>& type);

  void Open(const RewardedChestConfig& chest, int afterLevel);

  void OnStart() override;

 private:
  void ShowContents();
  void Claim();

  Ref<UIChest> chest;
  Ref<Button> openBtn;
  Ref<SceneObject> hint, lastChance;
  std::vector<Ref<RewardContainer>> cards;
  Ref<VideoButton> claimBtn;
  RewardedChestConfig contents;
};

}  // namespace quill
