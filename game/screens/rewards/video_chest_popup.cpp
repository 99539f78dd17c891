#include "game/screens/rewards/video_chest_popup.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "game/profile/progress/rewards_receiver.h"
#include "game/screens/rewards/reward_container.h"
#include "game/screens/rewards/ui_chest.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(VideoChestPopup);

namespace {

constexpr double cardsApart = 250;
constexpr double buttonDelay = 0.8;

}  // namespace

void VideoChestPopup::Describe(Type<VideoChestPopup>& type) {
  using Popup = VideoChestPopup;
  type.Inherit<PopUp>();
  type.Parts<&Popup::chest, &Popup::openBtn, &Popup::hint, &Popup::lastChance, &Popup::cards,
             &Popup::claimBtn>();
}

void VideoChestPopup::OnStart() {
  openBtn->clicked.Add(this, &VideoChestPopup::ShowContents);
  claimBtn->watched.Add(this, &VideoChestPopup::Claim);
}

void VideoChestPopup::Open(const RewardedChestConfig& newContents, int afterLevel) {
  contents = newContents;
  LevelChestsConfig::SetVideoChestOpened(afterLevel);
  chest->Close(ChestType::wooden);
  for (const Ref<RewardContainer>& each : cards) each->ResetContainer();
  auto card = cards.begin();
  for (const RewardData& each : contents.GetRewards()) {
    if (card == cards.end()) break;
    if (const auto item = RewardsReceiver::FindItem(each.ItemName)) (*card++)->SetupItem(ItemOf(*item));
    if (each.Gold) (*card++)->SetupMoney(RewardType::Gold, *each.Gold);
    if (each.Crystals) (*card++)->SetupMoney(RewardType::Gems, *each.Crystals);
  }
  lastChance->SetActive(LevelChestsConfig::IsLastChance(contents, afterLevel));
  hint->SetActive(true);
  openBtn->SetInteractable(true);
  claimBtn->Object().SetActive(false);
  closeBtn->Object().SetActive(false);
  OpenPopup();
}

void VideoChestPopup::ShowContents() {
  openBtn->SetInteractable(false);
  hint->SetActive(false);
  chest->Open();
  const auto filled = std::ranges::count_if(cards, [](const auto& each) { return each->IsSet(); });
  for (int i = 0; i < filled; ++i) cards[i]->Launch((i - (filled - 1) / 2.0) * cardsApart);
  for (Button* each : std::initializer_list<Button*>{claimBtn.Get(), closeBtn.Get()})
    UIEffects::PanelOpenTransition(each->Object(), {.delay = buttonDelay, .independentUpdate = true});
}

void VideoChestPopup::Claim() {
  RewardsReceiver::Receive(contents.GetRewards(), true, LevelChestsConfig::ClaimedKey(contents));
  ClosePopup();
}

}  // namespace quill
