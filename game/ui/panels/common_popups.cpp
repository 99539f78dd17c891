#include "game/ui/panels/common_popups.h"

#include "engine/time/delays.h"
#include "engine/ui/image.h"
#include "game/base/open_scene.h"
#include "game/profile/save/storage.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

namespace {

constexpr double retryAfter = 2;

}  // namespace

COMPONENT(OkPopup);
COMPONENT(RewardIncreasedPopup);
COMPONENT(PopupNoVideo);
COMPONENT(NotSavedPopup);
COMPONENT(PopupNoConnection);
COMPONENT(PopupNoMoney);

void OkPopup::Describe(Type<OkPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&OkPopup::okBtn>();
}

void OkPopup::OnStart() {
  okBtn->clicked.Add(this, [this] { ClosePopup(); });
}

void RewardIncreasedPopup::Describe(Type<RewardIncreasedPopup>& type) {
  type.InheritFrom<OkPopup>();
  type.AddChildReferences<&RewardIncreasedPopup::contentText, &RewardIncreasedPopup::itemImage>();
  type.AddFields<&RewardIncreasedPopup::itemSprites>();
}

void RewardIncreasedPopup::OpenPopup(bool isGold, int value, bool independentUpdate,
                                     std::function<void()> onComplete) {
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
  const std::string amount = std::to_string(value);
  if (isGold)
    Localizations::GetTranslation("00000076",
                                  "You got <color=yellow>{0}</color> extra <color=yellow>Gold</color>",
                                  contentText.Get(), true, false, amount);
  else
    Localizations::GetTranslation("00000077",
                                  "You got <color=purple>{0}</color> extra <color=purple>Gems</color>",
                                  contentText.Get(), true, false, amount);
  itemImage->sprite = itemSprites.at(isGold ? 0 : 1);
}

void PopupNoVideo::OnStart() {
  OkPopup::OnStart();
  AdsManager::NoAdReady.Add(this, [this] {
    if (Instance() == this && !isOpen) OpenPopup();
  });
}

void NotSavedPopup::OnFrame() {
  static bool wasShown = false;  // static, so that the popup opens only once across all menus
  if (Storage::IsSafe()) wasShown = false;
  if (Storage::IsSafe() || wasShown || Topmost()) return;
  wasShown = true;
  OpenPopup();
}

void PopupNoConnection::Describe(Type<PopupNoConnection>& type) {
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&PopupNoConnection::tryAgainBtn>();
}

void PopupNoConnection::OnStart() {
  tryAgainBtn->clicked.Add(this, &PopupNoConnection::TryAgain);
  Purchases::Failed.Add(this, [this] {
    if (Instance() == this) RetryConnection();
  });
}

// Checks the store again after two seconds.
void PopupNoConnection::TryAgain() {
  ClosePopup();
  if (Purchases* store = Purchases::Instance()) store->Open();
  const auto retry = [this] { RetryConnection(); };
  Delays::Invoke(*this, retryAfter, retry, true);
}

void PopupNoConnection::RetryConnection() {
  const Purchases* store = Purchases::Instance();
  if ((!store || !store->IsOpen()) && !WouldInterruptFight()) OpenPopup();
}

void PopupNoMoney::Describe(Type<PopupNoMoney>& type) {
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&PopupNoMoney::yesBtn, &PopupNoMoney::title, &PopupNoMoney::text>();
}

void PopupNoMoney::OnStart() {
  isInLevel = ScenesLoader::IsInLevel();
  yesBtn->clicked.Add(this, &PopupNoMoney::OpenCrystalsShop);
}

void PopupNoMoney::ShowTexts() {
  Label* yes = yesBtn->GetInChildren<Label>(true);
  if (isGold) {
    Localizations::GetTranslation("NOGOLDTT", "Not enough gold", title.Get());
    Localizations::GetTranslation("NOGOLDTX", "The moth in your purse lends no gold. Fetch some?",
                                  text.Get());
    Localizations::GetTranslation("0GETGOLD", "Get gold", yes);
  } else {
    Localizations::GetTranslation("NOGEMSTT", "Not enough gems", title.Get());
    Localizations::GetTranslation("NOGEMSTX", "The moth in your purse lends no gems. Fetch some?",
                                  text.Get());
    Localizations::GetTranslation("0GETGEMS", "Get gems", yes);
  }
}

// A level is paused behind this popup, so the animation has to run in real time there.
void PopupNoMoney::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  ShowTexts();
  PopUp::OpenPopup(independentUpdate || isInLevel, std::move(onComplete));
}

void PopupNoMoney::ClosePopup(bool independentUpdate, std::function<void()> onComplete) {
  PopUp::ClosePopup(independentUpdate || isInLevel, std::move(onComplete));
}

void PopupNoMoney::OpenCrystalsShop() {
  ShopRequested.Raise(isGold);
  PopUp::ClosePopup(true);
}

}  // namespace quill
