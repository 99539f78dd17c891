#include "game/screens/rewards/chests_popup.h"

#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/rewards/chest_menu_controller.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(BeginnerChest);
COMPONENT(ChestsPopup);

namespace {

using Events = AnalyticsEventsManager;

constexpr int all = 10, group = 5;
constexpr double nextScale = 1.12;
constexpr double lidTime = 0.1;

constexpr std::array kinds{ChestType::metal,  ChestType::metal,      ChestType::metal,  ChestType::metal,
                           ChestType::gold,   ChestType::silver,     ChestType::silver, ChestType::silver,
                           ChestType::silver, ChestType::crystalGold};

void SendChestOpenedEvent(int chest) {
  constexpr std::array first{Events::BeginnerChest1Opened, Events::BeginnerChest2Opened,
                             Events::BeginnerChest3Opened, Events::BeginnerChest4Opened,
                             Events::BeginnerChest5Opened, Events::BeginnerChest6Opened};
  if (chest < static_cast<int>(first.size())) first[chest]();
  if (chest == all - 1) Events::BeginnerChest10Opened();
}

}  // namespace

void BeginnerChest::Describe(Type<BeginnerChest>& type) {
  using Chest = BeginnerChest;
  type.AddChildReferences<&Chest::closedCover, &Chest::openedCover, &Chest::chestscontent, &Chest::told,
                          &Chest::amounts, &Chest::prize, &Chest::highlight_1, &Chest::done,
                          &Chest::innerShine, &Chest::blink>();
}

// Shows the minimum of gold and gems in the chest, and its armor unless the player already owns that.
void BeginnerChest::Fill(const ChestRewards& record) const {
  amounts->SetText(fmt::format("<sprite=ui/currency/gold>{}+  <sprite=ui/currency/gem>{}+",
                               MoneyAnimations::ParseLongToMoney(record.Gold.x), record.Gems.x));
  prize->Object().SetActive(false);
  for (Armor& each : PlayerProgress::Instance()->armorsManager.Items) {
    if ((each.id != record.helmetId && each.id != record.armorId) || PlayerProgress::Owns(&each)) continue;
    prize->sprite = Sprites::Find(each.imageRef);
    prize->Object().SetActive(true);
  }
}

void BeginnerChest::Show(bool isOpened, bool isNext) {
  closedCover->Object().SetActive(!isOpened);
  closedCover->SetAlpha(1);
  innerShine->SetActive(false);
  openedCover->SetAlpha(isOpened ? 1 : 0);
  chestscontent->SetAlpha(isOpened ? 0 : 1);
  told->SetAlpha(0);
  done->SetActive(isOpened);
  highlight_1->SetActive(isNext);
  if (isNext) Object().SetSiblingIndex(0);  // the chest's rays lie behind the other chests
  Object().SetLocalScale(isNext ? Vec2{nextScale, nextScale} : Vec2{1, 1});
}

void BeginnerChest::Lift(bool open) {
  Tween::Fade(*closedCover, open ? 0 : 1, lidTime).InRealTime();
  Tween::Fade(*openedCover, open ? 1 : 0, lidTime).InRealTime();
  Tween::Fade(*told, open ? 1 : 0, lidTime).InRealTime();
  innerShine->SetActive(open);
  open ? blink->Play() : blink->Stop();
}

void ChestsPopup::Describe(Type<ChestsPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&ChestsPopup::chests, &ChestsPopup::claimBtn, &ChestsPopup::infoBtn>();
}

int ChestsPopup::Opened() { return std::clamp<int>(opened, 0, all); }

bool ChestsPopup::IsChestAvailable() {
  const auto& settings = RemoteData::BeginnerChestsData;
  return Opened() < group || (Opened() < all && settings && settings->ShowChest2);
}

void ChestsPopup::OnStart() {
  claimBtn->watched.Add(this, &ChestsPopup::OpenChest);
  infoBtn->clicked.Add(this, [this] { showContentsRoutine = Start(&ChestsPopup::ShowContents); });
  Closing.Add(this, [this] { showContentsRoutine.Stop(); });
}

void ChestsPopup::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  (Opened() < group ? Events::BeginnerChestsOpened : Events::BeginnerChests2Opened)();
  ShowChests();
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void ChestsPopup::ShowChests() {
  const int next = Opened();
  const bool isSecond = next >= group;
  for (int i = 0; i < all; ++i) {
    chests[i]->Object().SetActive((i >= group) == isSecond);
    chests[i]->Fill(PlayerProgress::Instance()->rewardsManager.beginnerChests2.at(i));
    chests[i]->Show(i < next, i == next);
  }
  infoBtn->SetInteractable(true);
}

// Opens the lids of the remaining chests one after the other, then closes them again.
Routine ChestsPopup::ShowContents() {
  constexpr double between = 0.2, looking = 5, closing = 0.5;
  const int next = Opened(), end = next < group ? group : all;
  infoBtn->SetInteractable(false);
  for (int i = next; i < end; ++i) {
    chests[i]->Lift(true);
    co_await RealSeconds(between);
  }
  co_await RealSeconds(looking);
  for (int i = next; i < end; ++i) chests[i]->Lift(false);
  co_await RealSeconds(closing);
  infoBtn->SetInteractable(true);
}

// The number of opened chests is saved together with the rewards.
void ChestsPopup::OpenChest() {
  const int chest = Opened();
  if (chest >= all) return;
  SendChestOpenedEvent(chest);
  opened = chest + 1;
  PopUp::ClosePopup();
  ChestRewards& rewards = PlayerProgress::Instance()->rewardsManager.beginnerChests2.at(chest);
  ChestMenuController::Instance()->Setup(kinds[chest], rewards, true, [self = Ref(this)] {
    if (!self || !IsChestAvailable()) return;
    if (Opened() == group) return self->OpenPopup();  // the first visit to the second group
    self->ShowChests();
    self->PopUp::OpenPopup();  // not the override, which would report another visit
  });
}

}  // namespace quill
