#include "game/services/reports/analytics_events_manager.h"

#include <charconv>

#include "engine/data/number.h"
#include "engine/device/preferences.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/save/storage.h"
#include "game/services/start/consent.h"
#include "game/services/start/service_components_wrapper.h"

namespace quill {

namespace {

bool isEnabled = false;
bool countryAllows = true;
std::vector<Analytics::Record> waiting;

// Sent once, at the second launch: how far the player got during the first one.
void SendFirstStartData() {
  constexpr const char* key = "first_open_params";
  const bool isFirstLaunch = !Storage::HasKey(key);
  if (!isFirstLaunch && Storage::GetBool(key)) return;
  if (!isFirstLaunch)
    AnalyticsEventsManager::SendEvent(key,
                                      {{"levels_complete", std::int64_t{LevelSeries::islands.HighestWon()}},
                                       {"money_earned", PlayerProgress::Gold()},
                                       {"gems_earned", PlayerProgress::Gems()}});
  Storage::SetBool(key, !isFirstLaunch);
}

std::int64_t PackId(PurchaseType pack) {
  constexpr PurchaseType packs[] = {
      PurchaseType::SiegeMasterPack, PurchaseType::SpecialistPack, PurchaseType::CommandoPack,
      PurchaseType::ApocalypsePack,  PurchaseType::AssaultPack,    PurchaseType::DestructionPack,
      PurchaseType::PlasmaPack,      PurchaseType::MagicPack,      PurchaseType::PrincessPack,
      PurchaseType::DuoPetsPack,     PurchaseType::GobleePack};
  const auto found = std::find(std::begin(packs), std::end(packs), pack);
  return found == std::end(packs) ? 0 : found - std::begin(packs) + 1;
}

void SendAdCount(const char* kind, int count) {
  if (count < 0) return;
  const std::string bucket = count > 10 ? "more_10" : count > 5 ? "more_5" : std::to_string(count);
  AnalyticsEventsManager::SendEvent(fmt::format("player_lvl_10_{}_{}", kind, bucket));
}

}  // namespace

COMPONENT(AnalyticsEventsManager);

void AnalyticsEventsManager::SendEvent(std::string name, std::vector<Analytics::Parameter> parameters) {
  if (isEnabled && ServiceComponentsWrapper::IsServiceAvailable())
    Analytics::Send(std::move(name), std::move(parameters));
  else
    waiting.push_back({std::move(name), std::move(parameters)});
}

void AnalyticsEventsManager::CustomEventOneTime(const char* key) {
  if (Storage::GetBool(key)) return;
  SendEvent(key);
  Storage::SetBool(key, true);
}

void AnalyticsEventsManager::TutorialEvent::operator()() const {
  if (PlayedLevel::Current().IsTutorialLevel()) SendEvent(name);
}

// Ads report their revenue without waiting for the service, so the player's choice must apply from the start.
void AnalyticsEventsManager::OnCreate() { SetAllowedByCountry(countryAllows); }

void AnalyticsEventsManager::FetchCompleteHandle(bool success) {
  if (!success) return;
  SetAllowedByCountry(countryAllows);
  isEnabled = true;
  for (Analytics::Record& each : std::exchange(waiting, {}))
    Analytics::Send(std::move(each.name), std::move(each.parameters));
  SendFirstStartData();
}

void AnalyticsEventsManager::SetAllowedByCountry(bool mayCollect) {
  countryAllows = mayCollect;
  Analytics::SetCollecting(countryAllows && Status_Scene::Analytics.IsAllowed());
}

void AnalyticsEventsManager::LevelStart(int level) {
  SendEvent("analytics_level_start", {{"level_id_ls", std::int64_t{level}}});
  SendEvent("level_start", {{"level_name", std::to_string(level)}});
}

void AnalyticsEventsManager::LevelCompleted(int level) {
  SendEvent("analytics_level_complete", {{"level_id_lc", std::int64_t{level}}});
  SendEvent("level_up", {{"level", std::int64_t{level}}});
  SendEvent("level_end", {{"level_name", std::to_string(level)}});
}

void AnalyticsEventsManager::StageStart(int level, int stage) {
  SendEvent("stage_start", {{"level_id_ss", std::int64_t{level}}, {"stage_id_ss", std::int64_t{stage}}});
}

void AnalyticsEventsManager::StageEnd(int level, int stage) {
  SendEvent("stage_complete", {{"level_id_sc", std::int64_t{level}}, {"stage_id_sc", std::int64_t{stage}}});
}

void AnalyticsEventsManager::OpenPacks(PurchaseType pack) {
  SendEvent("packs_open", {{"pack_id", PackId(pack)}});
}

void AnalyticsEventsManager::SendAdsStatisticsEvent() {
  constexpr Storage::Flag isSent{"AdsWatchedEventSent"};
  if (isSent) return;
  isSent = true;
  SendAdCount("reward", PlayerProgress::rewardedAdsWatched);
  SendAdCount("inter", PlayerProgress::interstitialAdsWatched);
}

void AnalyticsEventsManager::ReportAdRevenue(double revenue) {
  constexpr const char* key = "TOTAL_AD_REVENUE_IN_USD";
  const double total = ReadNumber(Preferences::GetString(key).value_or("")).value_or(0) + revenue;
  Preferences::SetString(key, fmt::format("{}", total));
  Log::Info("saving total AD revenue: {} USD", total);
}

void AnalyticsEventsManager::Reset() {
  isEnabled = false;
  countryAllows = true;
  waiting.clear();
}

}  // namespace quill
