// Sells packs: a tab for each that can still be had, and one page for all of them.
#pragma once

#include "game/profile/catalogue/purchase_type.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class PackPage;

// The first one that is always on sale; NotDefined once all are bought.
PurchaseType AnyPackOnOffer();

class PacksPopup : public PopUp {
 public:
  static void Describe(Type<PacksPopup>& type);

  // Opens the popup that lists this pack.
  static Event<PurchaseType>& Wanted();

  void OnStart() override;

 protected:
  virtual std::vector<PurchaseType> OnOffer() const;  // as the tabs stand
  void Open(PurchaseType pack);
  PurchaseType Shown() const { return shown; }

 private:
  void Show(PurchaseType pack);
  void GoOn(PurchaseType bought);

  std::vector<PurchaseType> packs;
  Ref<SceneObject> tabs;
  Ref<PackPage> page;
  PurchaseType shown{};
};

}  // namespace quill
