// Packs that the player finds in chests on the map. Once found, a pack is for sale for one day and never
// again. The table is assets/data/economy/offers.csv.
#pragma once

#include <vector>

#include "engine/object/event.h"
#include "game/profile/catalogue/purchase_type.h"

namespace quill {

bool IsChestOfferedAfter(int level);  // a chest of any kind: free, for a video, or with a pack

namespace TimedOffers {

// Opens the chest and starts the day on which its pack is for sale. `NotDefined` if there is no chest.
PurchaseType OpenChest(int level);
inline Event<PurchaseType> Found;

bool Includes(PurchaseType product);  // true for all packs from chests, found or not
std::vector<PurchaseType> Running();  // at most the four newest packs, oldest first
int SecondsLeft(PurchaseType pack);   // 0 if the pack isn't for sale
void SetBought(PurchaseType pack);    // does nothing for products that aren't timed offers

}  // namespace TimedOffers

}  // namespace quill
