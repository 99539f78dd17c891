// Sells the packs of a family: a tab for each that can still be had, and one page for all of them.
#pragma once

#include "engine/ui/label.h"
#include "game/services/store/products.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class PackPage;

// Opens a pack's page.
class PackTab final : public Component {
 public:
  static void Describe(Type<PackTab>& type);

  Ref<Label> packName;
  Ref<SceneObject> light;  // on while that page is open
};

class PacksPopup : public PopUp {
 public:
  static void Describe(Type<PacksPopup>& type);

  static void OpenAny(PackFamily family);  // of those on offer

  void OnStart() override;

 protected:
  virtual std::vector<PurchaseType> OnOffer() const;  // as the tabs stand
  virtual bool Sells(const Product& wanted) const { return wanted.family == family; }
  virtual void Open(PurchaseType pack);
  PurchaseType Shown() const { return shown; }

 private:
  void Show(PurchaseType pack);
  void GoOn(PurchaseType bought);

  PackFamily family{};
  Ref<SceneObject> tabs;
  Ref<PackPage> page;
  PurchaseType shown{};
};

}  // namespace quill
