// What the older shop sells at one price: a thing, or several together.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/image.h"
#include "game/profile/progress/grant.h"

namespace quill {

struct Ware {
  std::vector<AnyItem> items;  // a skill as often as he gets it

  std::vector<AnyItem> Kinds() const;  // each of them once
  std::string Name() const;
  std::string Description() const;

  std::vector<AnyItem> AlreadyOwned() const;  // but no skills: they can be had again and again
  bool IsOwned() const { return AlreadyOwned().size() == items.size(); }
  bool IsLocked() const;   // as long as he has too few stars; gems unlock and buy it in one step
  bool CostsGold() const;  // else gems
  int Price() const;
  const Sprite* Currency() const;
  std::string Condition() const;  // "12/30" stars
  int GoldReward() const;         // what a set of armour gives back
};

// As many as there are pictures for; the others go.
void ShowPictures(const std::vector<Ref<Image>>& images, const std::vector<AnyItem>& items,
                  bool areGrey = false);

}  // namespace quill
