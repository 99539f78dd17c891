// A chest beside the map's road whose contents cost a video. Left behind, it waits once more, some levels on.
// The table is assets/data/economy/video_chests.csv.
#pragma once

#include "engine/object/singleton.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class RewardContainer;
class UIChest;
class VideoButton;
struct VideoChest;

class VideoChestPopup final : public PopUp, public FoundInScene<VideoChestPopup> {
 public:
  static void Describe(Type<VideoChestPopup>& type);

  static bool WaitsAfter(int level);
  void OpenAfter(int level);

  void OnStart() override;

 private:
  void ShowContents();
  void Claim();

  Ref<UIChest> chest;
  Ref<Button> openBtn;
  Ref<SceneObject> hint, lastChance;
  Ref<RewardContainer> goldCard, gemsCard;
  Ref<VideoButton> claimBtn;
  const VideoChest* contents = nullptr;
};

}  // namespace quill
