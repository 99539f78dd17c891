// What the older shop sells at one price: an item, or several together.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/image.h"
#include "game/profile/progress/grant.h"

namespace quill {

struct Ware {
  std::vector<AnyItem> items;  // a skill that is included three times is listed three times

  std::vector<AnyItem> DistinctItems() const;  // the items, without repetitions
  std::string Name() const;
  std::string Description() const;

  std::vector<AnyItem> OwnedItems() const;  // except skills, which can be bought repeatedly
  bool IsOwned() const { return OwnedItems().size() == items.size(); }
  bool IsLocked() const;   // the player has too few stars; gems then unlock and buy it in one step
  bool CostsGold() const;  // if false, it costs gems
  int Price() const;
  const Sprite* Currency() const;
  std::string UnlockCondition() const;  // the player's stars and the required number, as "12/30"
  int GoldReward() const;               // gold that the player gets back when buying a set of armor
};

// Shows as many items as there are images, and hides unused images.
void ShowPictures(const std::vector<Ref<Image>>& images, const std::vector<AnyItem>& items,
                  bool isGreyedOut = false);

}  // namespace quill
