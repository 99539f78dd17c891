// A card that shows one of a chest's rewards.
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "engine/render/particle_system.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/game_item.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/grant.h"

namespace quill {

class Image;
struct Sprite;

class RewardContainer final : public Component {
 public:
  static void Describe(Type<RewardContainer>& type);

  void SetupMoney(RewardType goldOrGems, int newAmount);
  void SetupAmmo(const SpareShots& shots);
  void SetupItem(const GameItem& item);
  void ResetContainer();
  bool HasReward() const { return hasReward; }

  // These run in real time. `Launch` and `DoubleReward` ignore empty cards.
  void Launch(double delta);  // moves the card out of the chest and to the side
  void Move(double delta);    // moves the card to the left, to make room for the next one
  void DoubleReward();        // counts up to twice the amount

 private:
  void Setup(RewardType kind, int newAmount, const Sprite* picture, std::string text);

  Ref<Image> background, itemImage;
  Ref<Label> quantity;
  std::vector<const Sprite*> backgrounds;  // indexed by RewardType
  std::vector<const Sprite*> gold, gems;   // sorted by amount
  Ref<ParticleSystem> particle;

  bool hasReward = false;
  int amount = 0;
};

}  // namespace quill
