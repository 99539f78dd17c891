// Sells the packs that contain a certain item, as long as the player doesn't own it.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"
#include "game/screens/offers/packs_popup.h"

namespace quill {

class ItemPacksPopup final : public PacksPopup, public Singleton<ItemPacksPopup> {
 public:
  static void Describe(Type<ItemPacksPopup>& type);

  void OpenFor(const AnyItem& newItem);

 protected:
  std::vector<PurchaseType> OfferedPacks() const override;
  void Open(PurchaseType pack) override;  // shows all packs that contain the first item of `pack`

 private:
  void SetItem(const AnyItem& newItem);

  Ref<Label> itemName;
  AnyItem item;
};

}  // namespace quill
