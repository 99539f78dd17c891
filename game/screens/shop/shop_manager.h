// The shop: four lists, and the postman, who tries on what they offer and wears what he has.
#pragma once

#include "engine/object/hold.h"
#include "engine/object/one.h"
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

class ShopManager final : public SceneMenu, public One<ShopManager> {
 public:
  static void Describe(Type<ShopManager>& type);

  // The list that is open, as the kinds stand in AnyItem; -1 at the front.
  int OpenCategory() const { return category; }

  void Preview(const AnyItem& item);  // on the figure, until something else is chosen
  void ShowDescription(const AnyItem& item);
  void ComeBackTo(const AnyItem& item) const;  // after its trial, where the list stands now
  void ShowNoMoney(bool isGold);
  Event<AnyItem> noPlaceFor;

  void LoadScene(Scene scene) override;  // once the postman has walked off

  void OnStart() override;
  void OnFrame() override;

 private:
  static constexpr int categories = 4;

  void Unlock();
  void ShowNewMarks();
  void FillList(int number);
  void OpenMenu(int number);
  struct Place {
    AnyItem item;
    double scrolled = 0;
  };
  Routine OpenAt(Place place);
  void Back();
  void Look(bool closely);
  void ShowEquipment(int number, bool on, double delay = 0) const;
  void Dress();
  Routine Leave(Scene scene);

  Ref<FitView> view;
  Ref<Button> backBtn;
  Ref<UiFrame> inventoryMenu;
  Ref<UiFrame> links;  // to what is sold for money, at the front's left edge
  std::vector<Ref<ShopCategory>> boards, tabs;
  Ref<ShopHints> hints;
  std::vector<Ref<SceneObject>> menus;  // the lists
  std::vector<Ref<UiFrame>> equipment;  // what he carries; pets have no place in it
  std::vector<TemplateName> elements;   // a cell of each kind
  Ref<PopupNoMoney> noMoneyPopup;
  std::vector<Ref<ItemDescription>> descriptions;
  Ref<PetPlace> petPlace;
  Ref<Label> lockedPetsText;

  int category = -1;
  double aspect = 0;  // of the screen, as he was last looked at
  static inline std::optional<Place> comesBackTo;
};

}  // namespace quill
