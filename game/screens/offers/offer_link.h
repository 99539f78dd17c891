// Makes a button, or the one on a tile, lead to what is sold or given, as long as there is any of it.
#pragma once

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/label.h"
#include "game/services/store/products.h"

namespace quill {

NAMED_ENUM(Offer, Gems, Gold, Packs, OfTheDay, Daily, Gift, Chests, Membership, MembersChest, NoAds)

class OfferLink final : public Component {
 public:
  static void Describe(Type<OfferLink>& type);
  void OnStart() override;

 private:
  void Refresh();
  bool IsOnOffer() const;
  bool HasNews() const;
  void Open();
  void ReportVisit() const;

  Offer leadsTo{};
  PackFamily family{};  // of the packs
  bool onlyWhenFree = false;
  Ref<SceneObject> badge;  // there is a gift, or something that the player has never looked at
  Ref<SceneObject> sale;   // of the weekend
  Ref<Label> day;          // on the calendar
};

}  // namespace quill
