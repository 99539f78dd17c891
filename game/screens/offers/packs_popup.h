// Sells packs: a tab for each that can still be had, and one page for all of them.
#pragma once

#include "game/profile/catalogue/purchase_type.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class PackPage;

// The first one that has a page of its own; NotDefined once all are bought.
PurchaseType AnyPackOnOffer();

class PacksPopup final : public PopUp {
 public:
  static void Describe(Type<PacksPopup>& type);

  // Opens the popup that sells this pack.
  static Event<PurchaseType>& Wanted();

  void OnStart() override;

 private:
  void Show(PurchaseType pack);
  void ShowTabs(PurchaseType chosen);
  void GoOn(PurchaseType bought);

  std::vector<PurchaseType> packs;
  Ref<SceneObject> tabs;
  Ref<PackPage> page;
};

}  // namespace quill
