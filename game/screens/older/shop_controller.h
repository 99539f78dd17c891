// The older shop: three lists, a tab that sells for real money, and the postman, who tries things on.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"
#include "game/screens/older/older_screen.h"

namespace quill {

class Animator;
class Camera;
class PopUp;
class PopUpAlreadyHasItem;
class PopupNoMoney;

class ShopController final : public OlderScreen, public Singleton<ShopController> {
 public:
  static void Describe(Type<ShopController>& type);

  void Preview(const std::vector<AnyItem>& items) const;  // puts the items on the postman
  void GoToInventory();

  void ShowNoMoney(bool isGold) const;
  void ShowDiscount(bool isReceived) const;  // says that there is a discount, or why there is none
  Ref<PopUpAlreadyHasItem> popupHasItem;

  void OnStart() override;

 private:
  void ShowMenu(int number);
  SceneObject* CurrentTab() const;
  void CloseTab();
  void HideButtons();
  void ShowButtons();
  void Back();
  void Look(bool closely);
  void ShowNotifications();

  Ref<Camera> cam;
  Ref<Animator> shopAnim;  // the shopkeeper
  std::vector<Ref<Button>> buttons;
  std::vector<Ref<SceneObject>> tabs;  // opened by `buttons`
  Ref<Button> addGoldBtn, addGemsBtn, backBtn, inventoryBtn;
  Ref<SceneObject> notifications;
  Ref<Label> notificationsAmount;
  Ref<PopupNoMoney> popupNoMoney;
  Ref<PopUp> popupNoInternet, popupDiscountReceived;
};

}  // namespace quill
