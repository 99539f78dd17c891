#include "game/screens/settings/map_news.h"

#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/settings/social_page.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/google_manager.h"
#include "game/services/start/strings.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(MapNews);
COMPONENT(LetterBox);

namespace {

using Events = AnalyticsEventsManager;

// Returns false if the popup with this key has been shown before.
bool TryMarkAsShown(const std::string& key) {
  const bool isFirst = !Storage::GetBool(key);
  Storage::SetBool(key, true);
  return isFirst;
}

bool HasVisitedAllSocialPages() {
  using enum SocialMediaType;
  constexpr std::array pages{Facebook, TikTok, Youtube, Instagram, Discord};
  return std::ranges::all_of(pages, SocialPage::IsVisited);
}

void SendEventOnClicks(MapNews& news, const PopUp& popup, const Events::PlainEvent& event) {
  for (const SocialPage* each : popup.Object().GetAllInChildren<SocialPage>(true))
    each->Get<Button>()->clicked.Add(&news, [&event] { event(); });
}

}  // namespace

void MapNews::Describe(Type<MapNews>& type) {
  type.AddChildReferences<&MapNews::rateUs, &MapNews::followUs, &MapNews::lastLevelWon, &MapNews::yesBtn,
                          &MapNews::cancelBtn, &MapNews::ourGamesBtn, &MapNews::rateUsBtn>();
}

void MapNews::OnStart() {
  if (!PlayerProgress::Instance()) return;  // build/look renders the scene without player data
  yesBtn->clicked.Add(this, &MapNews::Rate);
  cancelBtn->clicked.Add(this, [this] { rateUs->ClosePopup(); });
  ourGamesBtn->clicked.Add(this, [] { Device::OpenLink(Strings::OurGamesLink); });
  rateUsBtn->clicked.Add(this, [] {
    Events::RateUsInfo();
    GoogleManager::RateUs();
  });
  SendEventOnClicks(*this, *followUs, Events::SubscribeClicked);
  SendEventOnClicks(*this, *lastLevelWon, Events::CongratulationsClicked);

  const int wonLevels = LevelSeries::islands.HighestWon();
  if (TryAskForRating(wonLevels) || TryCongratulate(wonLevels) || TryAskToFollow(wonLevels))
    UIManager::BlockEarlyTaps();
}

// Asks for a rating after levels 5 and 10. A player who has just seen an ad is asked after the next victory.
bool MapNews::TryAskForRating(int wonLevels) {
  const int level = wonLevels / 5 * 5;
  if ((level != 5 && level != 10) || !LevelSeries::islands.walksOnAfterWin || ScenesLoader::IsComingFromAd)
    return false;
  if (PlayerProgress::RateUsClicked || !TryMarkAsShown(fmt::format("Rate{}", level))) return false;
  (level == 5 ? Events::RateUsLevel5 : Events::RateUsLevel10)();
  ShowRateUsPanel(level);
  return true;
}

bool MapNews::TryCongratulate(int wonLevels) {
  if (wonLevels != LevelSeries::islands.length || !TryMarkAsShown("CompletedAllLevels")) return false;
  Events::CongratulationsOpen();
  // The feast with its many guests is created only now, since it would slow down every map.
  Assets::Instantiate("Feast"_template, {.parent = lastLevelWon->background.Get()});
  lastLevelWon->Closing.Add(this, [this] { FadeFeast(1, 0); });
  lastLevelWon->OpenPopup();
  FadeFeast(0, 1);
  return true;
}

// A panel fades only its interface. Without this, the feast's sprites would appear before the panel and
// remain after it.
void MapNews::FadeFeast(float from, float to) {
  for (SpriteRenderer* each : lastLevelWon->background->GetAllInChildren<SpriteRenderer>()) {
    each->SetAlpha(from);
    Tween::Fade(*each, to, UIEffects::fadeTime / 2);
  }
}

bool MapNews::TryAskToFollow(int wonLevels) {
  const auto& levels = PlayerProgress::Instance()->rewardsManager.subscribePanelLevels;
  if (std::ranges::find(levels, wonLevels) == levels.end() || HasVisitedAllSocialPages()) return false;
  if (!TryMarkAsShown(fmt::format("SubscribePanel{}", wonLevels))) return false;
  Events::SubscribeOpen();
  followUs->OpenPopup();
  return true;
}

void MapNews::ShowRateUsPanel(int wonLevels) {
  ratingLevel = wonLevels;
  rateUs->OpenPopup();
}

// Doesn't open the store, because the `SocialPage` component of `yesBtn` does that.
void MapNews::Rate() {
  if (ratingLevel > 0) (ratingLevel == 5 ? Events::RateUsLevel5Tapped : Events::RateUsLevel10Tapped)();
  PlayerProgress::RateUsClicked = true;
  rateUs->ClosePopup();
}

void LetterBox::OnStart() {
  Get<Button>()->clicked.Add(this, [] { MapNews::Instance()->ShowRateUsPanel(); });
}

}  // namespace quill
