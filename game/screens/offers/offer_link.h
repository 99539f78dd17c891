// Makes a button open an offer or a gift. The button is on this object or one of its children. The object is
// hidden while there is nothing to open.
#pragma once

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/label.h"
#include "game/services/store/products.h"

namespace quill {

// OfTheDay: the limited-time packs. Daily: the calendar of daily rewards. Gift: the next gift for watching a
// video.
NAMED_ENUM(Offer, Gems, Gold, Packs, OfTheDay, Daily, Gift, Chests, Membership, MembersChest, NoAds)

class OfferLink final : public Component {
 public:
  static void Describe(Type<OfferLink>& type);
  void OnStart() override;

 private:
  void Refresh();
  bool IsOfferAvailable() const;
  bool HasGiftOrNewOffer() const;
  void Open();
  void SendMembershipVisitEvent() const;

  Offer leadsTo{};
  PackFamily family{};            // only for Offer::Packs
  bool onlyUntilClaimed = false;  // only for Offer::Daily: hidden once both of today's rewards are claimed
  Ref<SceneObject> badge;         // shown when there is a gift, or an offer that the player has never opened
  Ref<SceneObject> sale;          // shown on weekends
  Ref<Label> day;                 // the day in the calendar
};

}  // namespace quill
