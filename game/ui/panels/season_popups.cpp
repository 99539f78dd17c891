#include "game/ui/panels/season_popups.h"

#include "engine/object/fields.h"
#include "engine/ui/image.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(DownloadingSeasonPopup);
COMPONENT(TryAgainPopup);

// --- Download progress

void DownloadingSeasonPopup::Describe(Type<DownloadingSeasonPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddFields<&DownloadingSeasonPopup::title, &DownloadingSeasonPopup::progressText,
                 &DownloadingSeasonPopup::progressBar, &DownloadingSeasonPopup::pictures>();
}

void DownloadingSeasonPopup::OnCreate() {
  PopUp::OnCreate();
  closeBtn->clicked.Add(this, [] { AssetPacksManager::CancelDownload(); });
  AssetPacksManager::started.Add(this, &DownloadingSeasonPopup::Setup);
  AssetPacksManager::progressed.Add(this, &DownloadingSeasonPopup::UpdateValues);
  AssetPacksManager::ended.Add(this, [this] { ClosePopup(); });
}

void DownloadingSeasonPopup::Setup(const std::string& pack) {
  const auto found = std::ranges::find(AssetPacksManager::packs, pack);
  const int later = static_cast<int>(found - AssetPacksManager::packs.begin());
  Localizations::GetTranslation("LDNGSESN", "Loading season {0}...", title.Get(), true, false,
                                std::to_string(later + 2));
  for (int i = 0; i < static_cast<int>(pictures.size()); ++i) pictures[i]->SetActive(i == later);
  UpdateValues({});
  OpenPopup();
}

void DownloadingSeasonPopup::UpdateValues(const AssetPacks::Progress& progress) {
  constexpr int bitsOfMegabyte = 20;
  progressBar->fill = progress.total ? static_cast<double>(progress.done) / progress.total : 0;
  progressText->SetText(progress.total ? fmt::format("{}/{}mb", progress.done >> bitsOfMegabyte,
                                                     progress.total >> bitsOfMegabyte)
                                       : "");
}

// --- Failed download

void TryAgainPopup::Describe(Type<TryAgainPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddFields<&TryAgainPopup::title, &TryAgainPopup::text, &TryAgainPopup::btnText,
                 &TryAgainPopup::stickmen, &TryAgainPopup::tryAgainButton>();
}

void TryAgainPopup::OnCreate() {
  PopUp::OnCreate();
  AssetPacksManager::failed.Add(this, &TryAgainPopup::SetupPopup);
}

void TryAgainPopup::SetupPopup(AssetPacksManager::Problem problem, std::function<void()> retry) {
  struct Words {
    const char *titleId, *title, *textId, *text;
    int picture;
  };
  static constexpr Words words[] = {
      {"TIMEDOUT", "Download Timed Out", "TIMEDERR",
       "Please check your internet connection or free device storage.", 2},
      {"NOINTRNT", "No Internet Connection", "INTRNTON",
       "Next Season needs to download from the store.<br>Turn on the Internet.", 1},
      {"0NOSPACE", "Not enough space", "CNTDWNLD", "Can't download the next season.", 0},
      {"PROBLEMS", "Problems occured", "ERROROCC", "Looks like an Error has occurred.", 2}};
  const Words& mine = words[static_cast<int>(problem)];
  Localizations::GetTranslation(mine.titleId, mine.title, title.Get());
  Localizations::GetTranslation(mine.textId, mine.text, text.Get());
  for (int i = 0; i < static_cast<int>(stickmen.size()); ++i) stickmen[i]->SetActive(i == mine.picture);

  // After an unknown error there is only an OK button, since a retry wouldn't help.
  const bool mayRetry = problem != AssetPacksManager::Problem::Other;
  Localizations::GetTranslation(mayRetry ? "TRYAGAIN" : "00000001", mayRetry ? "Try again" : "Ok",
                                btnText.Get());
  tryAgainButton->RemoveAllListeners();
  tryAgainButton->clicked.Add(this, [this, retry = mayRetry ? std::move(retry) : nullptr] {
    SoundManager::PlayClick();
    ClosePopup(true, retry);
  });
  OpenPopup();
}

}  // namespace quill
