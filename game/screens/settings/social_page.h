// A button that leads to one of our pages. The first visit pays a reward.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/rewards_manager.h"

namespace quill {

class SocialPage final : public Component {
 public:
  static void Describe(Type<SocialPage>& type);
  static bool IsVisited(SocialMediaType page);
  void OnStart() override;

 private:
  void Show();
  void Visit();
  const SocialMediaReward& Reward() const;

  SocialMediaType page{};
  Ref<SceneObject> rewardBox, goldImage, gemsImage;
  Ref<Label> amount;
  Ref<SceneObject> visited;  // a check mark; optional
};

}  // namespace quill
