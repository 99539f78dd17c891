#include "game/screens/offers/crystals_menu_controller.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(CrystalsMenuController);

namespace {

constexpr int aboveTheShop = 520;  // canvas order of the currency bar
constexpr double scrollTime = 0.5;
constexpr double margin = 36;  // space to the left of a section

}  // namespace

void CrystalsMenuController::Describe(Type<CrystalsMenuController>& type) {
  using Shop = CrystalsMenuController;
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&Shop::scroll, &Shop::menuContent, &Shop::crystalsContent, &Shop::coinsContent,
                          &Shop::packsScrollBtn, &Shop::gemsScrollBtn, &Shop::coinsScrollBtn,
                          &Shop::weekendSaleObj>();
}

void CrystalsMenuController::OnStart() {
  const auto showSale = [this] { weekendSaleObj->SetActive(Date::Now().IsWeekend()); };
  UIManager::newDay.Add(this, showSale);
  showSale();
  PopupNoMoney::ShopRequested.Add(this, &CrystalsMenuController::OpenShop);
  Purchases::Bought.Add(this, &CrystalsMenuController::CelebrateGems);
  packsScrollBtn->clicked.Add(this, [this] { ScrollTo(nullptr); });
  gemsScrollBtn->clicked.Add(this, [this] { ScrollTo(crystalsContent); });
  coinsScrollBtn->clicked.Add(this, [this] { ScrollTo(coinsContent); });
}

// Hides the button that scrolls to the packs while there are none to the left of the gems.
void CrystalsMenuController::OnFrame() {
  const auto& strip = menuContent->Object().Children();
  const auto first = std::ranges::find_if(strip, [](const SceneObject* each) { return each->ActiveSelf(); });
  packsScrollBtn->Object().SetActive(*first != &crystalsContent->Object());
}

void CrystalsMenuController::OpenShop(bool isGold) {
  const Ref<UiFrame> section = isGold ? coinsContent : crystalsContent;
  isOpen ? ScrollTo(section) : OpenPopup(true, [this, section] { ScrollTo(section); });
}

void CrystalsMenuController::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  MoneyUIManager::Instance()->SetCanvasOrder(aboveTheShop);
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void CrystalsMenuController::ClosePopup(bool independentUpdate, std::function<void()> onComplete) {
  PopUp::ClosePopup(independentUpdate, std::move(onComplete));
  MoneyUIManager::Instance()->SetCanvasOrderToOrigin();
}

void CrystalsMenuController::ScrollTo(const Ref<UiFrame>& section) {
  const double scrollRange = menuContent->Size().x - scroll->Get<UiFrame>()->Size().x;
  const double left = section ? section->Object().LocalPosition().x + section->LocalRect().min.x -
                                    menuContent->LocalRect().min.x
                              : 0;
  scroll->ScrollTo({-std::clamp(left - margin, 0.0, std::max(0.0, scrollRange)), 0}, scrollTime);
}

void CrystalsMenuController::CelebrateGems(PurchaseType bought) {
  if (isOpen && FindProduct(bought)->gems > 0) MoneyUIManager::AnimateCoins(false, true);
}

}  // namespace quill
