#include "game/screens/shop/shop_manager.h"

#include "engine/assets/assets.h"
#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/render/fit_view.h"
#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"
#include "engine/ui/scroll_view.h"
#include "game/play/player/pets/pet_place.h"
#include "game/play/player/player_clothing.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_moves.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/shop/items/item_description.h"
#include "game/screens/shop/items/item_details.h"
#include "game/screens/shop/items/shop_element.h"
#include "game/screens/shop/shop_category.h"
#include "game/screens/shop/shop_hints.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(ShopManager);

namespace {

// Minimum width and height of the visible part of the world: for the whole street, and for the close-up of
// the postman. In the close-up he stands on the left, since the lists cover the right.
constexpr Vec2 street{48, 20}, closeUp{0, 9.3};
constexpr double closeUpHeight = -5.1;
constexpr double besideTheLists = 0.24;  // the postman's distance from the center, as a share of the width
constexpr double zoomDelay = 0.22, zoomTime = 0.6;

constexpr double inventoryAbove = 1.46;  // distance of the hidden lists from their place, in screen heights
constexpr double inventoryTime = 0.225, inventoryDelay = 0.3;
// `outside` is off screen even on phones whose camera cutout pushes the links and the equipment inward.
constexpr double outside = -150, linksInside = 290;
constexpr double equipmentInside = 220, equipmentTime = 0.2, equipmentDelay = 0.5;

constexpr std::array boardsGo{0.15, 0.1, 0.05, 0.2};
constexpr std::array boardsCome{0.3, 0.4, 0.5, 0.2};
constexpr double firstLook = 0.2;  // seconds before the boards appear

constexpr double jumpTime = 0.7, leavingTime = 1.82;

void Slide(const Ref<UiFrame>& frame, Vec2 to, double seconds, double delay) {
  Tween::KillAll(frame->Object());
  Tween::To(
      frame.Get(), to, seconds, [frame] { return frame->Position(); },
      [frame](Vec2 place) { frame->SetPosition(place); })
      .After(delay);
}

// Doesn't ask the canvas for its height, which is out of date in the frame in which a phone is unfolded.
Vec2 PlaceOfHiddenLists() { return {0, inventoryAbove * Canvas::UnitsFor(Screen::Size()).y}; }

}  // namespace

void ShopManager::Describe(Type<ShopManager>& type) {
  using Shop = ShopManager;
  type.InheritFrom<SceneMenu>();
  type.AddFields<&Shop::view, &Shop::petPlace, &Shop::lockedPetsTexts, &Shop::elements>();
  type.AddChildReferences<&Shop::backBtn, &Shop::inventoryMenu, &Shop::links, &Shop::boards, &Shop::tabs,
                          &Shop::hints, &Shop::menus, &Shop::equipment, &Shop::noMoneyPopup,
                          &Shop::descriptions>();
}

void ShopManager::OnStart() {
  FadeManager::FadeOutDelayed(*this, FadeManager::usualTime);
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // build/look renders the scene without player data
  Unlock();
  for (int i = 0; i < categoryCount; ++i) {
    boards[i]->chosen.Add(this, [this, i] { OpenMenu(i); });
    tabs[i]->chosen.Add(this, [this, i] { OpenMenu(i); });
  }
  backBtn->clicked.Add(this, &ShopManager::Back);
  progress->itemsChanged.Add(this, &ShopManager::UpdateNewMarks);
  progress->itemSeen.Add(this, &ShopManager::UpdateNewMarks);
  progress->itemsChanged.Add(this, &ShopManager::DressPostman);
  progress->itemsChanged.Add(this, [this] {
    if (category >= 0) FillList(category);
  });
  UpdateNewMarks();
  DressPostman();
  // After a trial, reopens the list in which it was started, unless the player has left the trial through a
  // notification and comes from another scene.
  if (const auto place = std::exchange(reopensAt, {}); place && ScenesLoader::IsComingFromLevel) {
    Start(OpenAt(*place));
    return;
  }
  for (int i = 0; i < categoryCount; ++i) boards[i]->SlideIn(firstLook + boardsCome[i]);
  Slide(links, {linksInside, 0}, equipmentTime, firstLook + boardsCome[0]);
  hints->PresentNewCategory(boards);
}

void ShopManager::Unlock() {
  const PlayerProgress& progress = *PlayerProgress::Instance();
  for (const auto& ways : {boards, tabs}) {
    if (!progress.IsMageRescued()) ways[2]->Lock();
    if (!progress.ArePetsForSale()) ways[3]->Lock();
  }
  // The template's texts tell the player to open the tower. Unless the remote settings unlock pets, the
  // princess must be saved first.
  if (RemoteData::PrincessSettings && RemoteData::PrincessSettings->UnlockPets) return;
  for (const Ref<Label>& each : lockedPetsTexts)
    Localizations::GetTranslation("LOCKPETP", "First save the <color=yellow>princess</color>.", each.Get());
}

void ShopManager::UpdateNewMarks() {
  std::array<bool, categoryCount> areNew{};
  for (const AnyItem& each : PlayerProgress::Instance()->NewShopItems()) areNew[each.index()] = true;
  for (int i = 0; i < categoryCount; ++i)
    for (const auto& ways : {boards, tabs}) ways[i]->ShowNewMark(areNew[i]);
}

// --- Lists

// Special items are listed only if the player owns them. This runs after each change of what the player owns,
// and adds what is missing.
void ShopManager::FillList(int listIndex) {
  SceneObject& content = *menus[listIndex]->Find("Content");
  int place = 0;
  for (const AnyItem& item : PlayerProgress::Instance()->AllItems()) {
    const GameItem& facts = ItemOf(item);
    if (static_cast<int>(item.index()) != listIndex || !facts.availableInShop) continue;
    if (facts.isSpecial && !PlayerProgress::Owns(item)) continue;
    const SceneObject* there = content.Child(place);
    if (!there || there->Get<ShopElement>()->Item() != item) {
      SceneObject& cell = *Assets::Instantiate(elements[listIndex], {.parent = &content});
      cell.Get<ShopElement>()->Setup(item);
      cell.SetSiblingIndex(place);
    }
    ++place;
  }
}

void ShopManager::OpenMenu(int listIndex) {
  if (category == listIndex) return;
  UIManager::DisableUI();  // ignores taps while the boards fly away under the player's finger
  const bool fromFront = category < 0;
  SlideEquipment(category, false);
  category = listIndex;
  FillList(listIndex);
  DressPostman();
  for (int i = 0; i < categoryCount; ++i) {
    menus[i]->SetActive(i == listIndex);
    tabs[i]->ShowAsOpenTab(i == listIndex);
    if (fromFront) boards[i]->SlideOut(boardsGo[i]);
  }
  SlideEquipment(listIndex, true, fromFront ? equipmentDelay : equipmentTime);
  if (!fromFront) return;
  hints->End();
  Slide(links, {outside, 0}, equipmentTime, 0);
  Look(true);
  Slide(inventoryMenu, {0, 0}, inventoryTime, inventoryDelay);
}

void ShopManager::RememberPlaceForReopening(const AnyItem& item) const {
  reopensAt = {item, menus[item.index()]->GetInChildren<ScrollView>(true)->NormalizedPosition().y};
}

Routine ShopManager::OpenAt(Place place) {
  OpenMenu(static_cast<int>(place.item.index()));
  co_await NextFrame();  // waits until the list has its height
  menus[category]->GetInChildren<ScrollView>(true)->SetVerticalPosition(place.scrolled);
  Preview(place.item);
  ShowDescription(place.item);
}

void ShopManager::Back() {
  if (category < 0) return LoadScene(ScenesLoader::PreviousScene);
  UIManager::DisableUI();  // a double tap must not leave the shop
  SlideEquipment(category, false);
  Slide(links, {linksInside, 0}, equipmentTime, boardsCome[0]);
  category = -1;
  DressPostman();
  Look(false);
  Slide(inventoryMenu, PlaceOfHiddenLists(), inventoryTime, 0);
  for (int i = 0; i < categoryCount; ++i) boards[i]->SlideIn(boardsCome[i]);
}

// Runs at the start and when a phone is unfolded. On the larger screen, the postman would stand behind his
// equipment, and hidden lists would hang into the view.
void ShopManager::OnFrame() {
  const double now = view->Get<Camera>()->Aspect();
  if (std::exchange(aspect, now) == now) return;
  if (category >= 0)
    Look(true);
  else
    inventoryMenu->SetPosition(PlaceOfHiddenLists());
}

void ShopManager::Look(bool closely) {
  const double width = closeUp.y * view->Get<Camera>()->Aspect();
  const double postman = PlayerDynamicHolder::Instance()->Object().Position().x;
  const Vec2 place{postman + besideTheLists * width, closeUpHeight};
  Tween::MoveLocal(view->Object(), closely ? place : Vec2{}, zoomTime).After(zoomDelay);
  Tween::To(
      view.Get(), closely ? closeUp : street, zoomTime, [this] { return view->least; },
      [this](Vec2 least) { view->least = least; })
      .After(zoomDelay);
}

void ShopManager::SlideEquipment(int listIndex, bool on, double delay) const {
  if (listIndex < 0 || listIndex >= static_cast<int>(equipment.size())) return;
  const Ref<UiFrame>& frame = equipment[listIndex];
  Slide(frame, {on ? equipmentInside : outside, frame->Position().y}, equipmentTime, delay);
}

// --- The postman

// Shows the postman with the player's own equipment instead of what he has tried on.
void ShopManager::DressPostman() {
  const PlayerProgress& progress = *PlayerProgress::Instance();
  PlayerClothing::UpdateAllFigures();
  if (PlayerController* player = PlayerDynamicHolder::Player()) {
    player->Get<PlayerClothing>()->ResetArmors();
    if (Weapon* first = progress.EquippedWeapon(1)) player->loadout->Present(first);
  }
  petPlace->Show(progress.GetPet());
}

void ShopManager::Preview(const AnyItem& item) {
  TryOn(item);
  if (Pet* const* pet = std::get_if<Pet*>(&item)) {
    petPlace->Show(*pet);
    PlayEquipSound(item);
  }
}

// --- Popups

void ShopManager::ShowDescription(const AnyItem& item) { descriptions[item.index()]->Setup(item); }

void ShopManager::ShowNoMoney(bool isGold) {
  noMoneyPopup->isGold = isGold;
  noMoneyPopup->OpenPopup();
}

// --- Leaving

void ShopManager::LoadScene(Scene scene) {
  StartLeavingScene();
  if (PlayerController* player = PlayerDynamicHolder::Player()) player->moves->ExitAnimation();
  Start(&ShopManager::Leave, scene);
}

// Once the postman is out of sight, a tap skips the rest of the wait.
Routine ShopManager::Leave(Scene scene) {
  co_await Seconds(jumpTime);
  for (double left = leavingTime - jumpTime; left > 0 && !Input::PointerDown(); left -= Time::Delta())
    co_await NextFrame();
  ScenesLoader::LoadScene(scene, true);
}

}  // namespace quill
