// The shop: four lists of items, and the postman, who tries them on and wears what the player owns.
#pragma once

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "engine/ui/button.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class FitView;
class ItemDescription;
class PetPlace;
class PopupNoMoney;
class ShopCategory;
class ShopHints;

class ShopManager final : public SceneMenu, public Singleton<ShopManager> {
 public:
  static void Describe(Type<ShopManager>& type);

  // Index of the open list, in the order of AnyItem's types; -1 on the start page.
  int CurrentCategory() const { return category; }

  void Preview(const AnyItem& item);  // shows the item on the postman
  void ShowDescription(const AnyItem& item);
  // Call this before the item's trial. When the player comes back, the shop opens the same list at the same
  // position.
  void RememberPlaceForReopening(const AnyItem& item) const;
  void ShowNoMoney(bool isGold);
  Event<AnyItem> noFreeSlot;  // raised when no slot is free for this item

  void LoadScene(Scene scene) override;  // waits until the postman has walked off

  void OnStart() override;
  void OnFrame() override;

 private:
  static constexpr int categoryCount = 4;

  void Unlock();
  void UpdateNewMarks();
  void FillList(int listIndex);
  void OpenMenu(int listIndex);
  struct Place {
    AnyItem item;
    double scrolled = 0;
  };
  Routine OpenAt(Place place);
  void Back();
  void Look(bool closely);
  void SlideEquipment(int listIndex, bool on, double delay = 0) const;
  void DressPostman();
  Routine Leave(Scene scene);

  Ref<FitView> view;
  Ref<Button> backBtn;
  Ref<UiFrame> inventoryMenu;
  Ref<UiFrame> links;  // buttons for offers that cost real money, at the left edge of the start page
  std::vector<Ref<ShopCategory>> boards, tabs;
  Ref<ShopHints> hints;
  std::vector<Ref<SceneObject>> menus;  // the lists
  std::vector<Ref<UiFrame>> equipment;  // the slots beside each list; pets have none
  std::vector<TemplateName> elements;   // the template of each list's cells
  Ref<PopupNoMoney> noMoneyPopup;
  std::vector<Ref<ItemDescription>> descriptions;
  Ref<PetPlace> petPlace;
  std::vector<Ref<Label>> lockedPetsTexts;  // say why pets aren't for sale

  int category = -1;
  double aspect = 0;  // the screen's aspect ratio when the view was last adjusted
  static inline std::optional<Place> reopensAt;
};

}  // namespace quill
