// The gem shop: one long strip with packs, gems, free supplies, and gold.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/scroll_view.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class CrystalsMenuController final : public PopUp, public Singleton<CrystalsMenuController> {
 public:
  static void Describe(Type<CrystalsMenuController>& type);

  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;
  void ClosePopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;

  void OnStart() override;
  void OnFrame() override;

 private:
  void OpenShop(bool isGold);
  void ScrollTo(const Ref<UiFrame>& section);
  void CelebrateGems(PurchaseType bought);

  Ref<ScrollView> scroll;
  Ref<UiFrame> menuContent, crystalsContent, coinsContent;
  Ref<Button> packsScrollBtn, gemsScrollBtn, coinsScrollBtn;
  Ref<SceneObject> weekendSaleObj;
};

}  // namespace quill
