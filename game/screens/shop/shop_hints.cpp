#include "game/screens/shop/shop_hints.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/shop/shop_category.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ShopHints);

namespace {

constexpr double firstLook = 1.2;  // seconds, so that the player sees the shop first
constexpr double darkening = 0.4, speechFade = 0.5;

struct FirstVisit {
  int category;  // index of the item's type in AnyItem
  const Storage::Flag& seen;
};

// Indexed like `friends`: shopkeeper, mage, princess.
constexpr std::array<FirstVisit, 3> firstVisits{{{0, PlayerProgress::HintOpenShop},
                                                 {2, PlayerProgress::HintOpenSkills},
                                                 {3, PlayerProgress::HintOpenPets}}};

}  // namespace

void ShopHints::Describe(Type<ShopHints>& type) {
  type.AddChildReferences<&ShopHints::overlay, &ShopHints::friends, &ShopHints::speeches>();
  type.AddFields<&ShopHints::money>();
}

void ShopHints::PresentNewCategory(const std::vector<Ref<ShopCategory>>& categories) {
  const auto host = PlayerProgress::Instance()->CharacterToIntroduce();
  if (!host) return;
  if (host == 0) AnalyticsEventsManager::ShowShopkeeperInShop();
  const FirstVisit& visit = firstVisits[*host];
  visit.seen = true;
  presented = categories[visit.category];
  presented->DrawAboveHint(true);
  telling = Start(&ShopHints::Tell, *host);
}

Routine ShopHints::Tell(int friendNumber) {
  money->SetActive(false);
  UIManager::DisableUI(firstLook);
  co_await Seconds(firstLook);
  overlay->Object().SetActive(true);
  Tween::Fade(*overlay, 1, darkening);
  friends[friendNumber]->SetActive(true);
  SoundManager::PlayOnce("Pop_up"_sound);
  co_await Seconds(darkening);
  speeches[friendNumber]->SetActive(true);
  Tween::Fade(*speeches[friendNumber]->Get<CanvasGroup>(), 1, speechFade);
}

void ShopHints::End() {
  if (!presented) return;
  std::exchange(presented, nullptr)->DrawAboveHint(false);
  telling.Stop();
  money->SetActive(true);
  Object().SetActive(false);
}

}  // namespace quill
