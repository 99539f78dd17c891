// A card on which a chest shows one of its rewards.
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
  void SetupShots(const SpareShots& shots);
  void SetupItem(const GameItem& item);
  void ResetContainer();
  bool IsSet() const { return isSet; }

  // Empty ones do nothing of this. All of it runs in real time.
  void Launch(double delta);  // out of the chest, and so far to the side
  void Move(double delta);    // to the left, once the next one has been launched
  void DoubleReward();        // counts its amount up to twice

 private:
  void Setup(RewardType kind, int newAmount, const Sprite* picture, std::string text);

  Ref<Image> background, itemImage;
  Ref<Label> quantity;
  std::vector<const Sprite*> backgrounds;  // by RewardType
  std::vector<const Sprite*> gold, gems;   // the more, the later
  Ref<ParticleSystem> particle;

  bool isSet = false;
  int amount = 0;
};

}  // namespace quill
