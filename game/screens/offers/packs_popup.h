// Sells the packs of one `PackFamily`. Each pack for sale has a tab, and all tabs share one page.
#pragma once

#include "engine/ui/label.h"
#include "game/services/store/products.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class PackPage;

// A tab that opens the page of a pack.
class PackTab final : public Component {
 public:
  static void Describe(Type<PackTab>& type);

  Ref<Label> packName;
  Ref<SceneObject> light;  // visible while the tab's page is open
};

class PacksPopup : public PopUp {
 public:
  static void Describe(Type<PacksPopup>& type);

  static void OfferOnePackOf(PackFamily family);

  void OnStart() override;

 protected:
  virtual std::vector<PurchaseType> OfferedPacks() const;  // the packs on sale, in the order of the tabs
  virtual bool Sells(const Product& wanted) const { return wanted.family == family; }
  virtual void Open(PurchaseType pack);
  // Called while the popup is open. Replaces a bought pack with the next one, or closes if none is left.
  virtual void OnBought(PurchaseType bought);
  PurchaseType Shown() const { return shown; }

 private:
  void Show(PurchaseType pack);

  PackFamily family{};
  Ref<SceneObject> tabs;
  Ref<PackPage> page;
  PurchaseType shown{};
};

}  // namespace quill
