#include "game/screens/rewards/video_chest_popup.h"

#include "engine/object/fields.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/rewards/reward_container.h"
#include "game/screens/rewards/ui_chest.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(VideoChestPopup);

struct VideoChest {
  static void Describe(Type<VideoChest>& type) {
    type.Field("afterLevel", &VideoChest::afterLevel);
    type.Field("againAfterLevel", &VideoChest::againAfterLevel);
    type.Field("gold", &VideoChest::gold);
    type.Field("gems", &VideoChest::gems);
  }

  int afterLevel = 0, againAfterLevel = 0;
  int gold = 0, gems = 0;
};

namespace {

constexpr double cardsApart = 250;
constexpr double buttonDelay = 0.8;

std::string OpenedKey(int level) { return fmt::format("ChestConfig_chest_opened_{}", level); }
std::string ClaimedKey(const VideoChest& chest) {
  return fmt::format("ChestConfig_chest_claimed_{}", chest.afterLevel);
}

const VideoChest* ChestAfter(int level) {
  static const std::vector<VideoChest> chests = ReadTable<VideoChest>("video_chests");
  for (const VideoChest& each : chests)
    if (each.afterLevel == level || each.againAfterLevel == level) return &each;
  return nullptr;
}

}  // namespace

void VideoChestPopup::Describe(Type<VideoChestPopup>& type) {
  using Popup = VideoChestPopup;
  type.Inherit<PopUp>();
  type.Parts<&Popup::chest, &Popup::openBtn, &Popup::hint, &Popup::lastChance, &Popup::goldCard,
             &Popup::gemsCard, &Popup::claimBtn>();
}

bool VideoChestPopup::WaitsAfter(int level) {
  const VideoChest* chest = ChestAfter(level);
  return chest && !Storage::GetBool(OpenedKey(level)) && !Storage::GetBool(ClaimedKey(*chest));
}

void VideoChestPopup::OnStart() {
  openBtn->clicked.Add(this, &VideoChestPopup::ShowContents);
  claimBtn->watched.Add(this, &VideoChestPopup::Claim);
}

void VideoChestPopup::OpenAfter(int level) {
  contents = ChestAfter(level);
  Storage::SetBool(OpenedKey(level), true);
  chest->Close(ChestType::wooden);
  goldCard->ResetContainer();
  gemsCard->ResetContainer();
  goldCard->SetupMoney(RewardType::Gold, contents->gold);
  gemsCard->SetupMoney(RewardType::Gems, contents->gems);
  lastChance->SetActive(level == contents->againAfterLevel);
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
  goldCard->Launch(-cardsApart / 2);
  gemsCard->Launch(cardsApart / 2);
  for (Button* each : std::initializer_list<Button*>{claimBtn.Get(), closeBtn.Get()})
    UIEffects::PanelOpenTransition(each->Object(), {.delay = buttonDelay, .independentUpdate = true});
}

void VideoChestPopup::Claim() {
  PlayerProgress::Instance()->Give({.gold = contents->gold, .gems = contents->gems}, ClaimedKey(*contents));
  ClosePopup();
}

}  // namespace quill
