// Packs that wait in chests beside the map's road. Once found, each is on offer for one day and never again.
// The table is assets/data/economy/offers.csv.
#pragma once

#include <vector>

#include "engine/object/event.h"
#include "game/profile/catalogue/purchase_type.h"

namespace quill {

bool ChestWaitsAfter(int level);  // with gifts, for a video, or with such a pack

namespace TimedOffers {

PurchaseType Find(int level);  // and its day begins; NotDefined where none waits
inline Event<PurchaseType> Found;

std::vector<PurchaseType> Running();  // the four newest, the oldest of them first
int SecondsLeft(PurchaseType pack);   // 0 when it isn't on offer
void SetBought(PurchaseType pack);    // whatever it is

}  // namespace TimedOffers

}  // namespace quill
