#include "game/services/reports/qyx_analytics_manager.h"

#include <random>

#include "engine/device/analytics.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/device/web.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/time/date.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/reports/player_origin.h"
#include "game/services/start/consent.h"

namespace quill {

COMPONENT(QYXAnalyticsManager);

namespace {

constexpr const char* prefixProject = "Quillfire";
constexpr const char* userId = "useidanalytics";
constexpr const char* hasRow = "DatabaseInitA";
constexpr const char* hasSentIds = "qyxgntsuserid";
constexpr double publisherShare = 0.7;
constexpr int maxAttempts = 10;        // attempts to read the advertising id
constexpr double attemptInterval = 5;  // seconds

bool IsAllowed() { return Status_Scene::Analytics.IsAllowed(); }

}  // namespace

void QYXAnalyticsManager::Describe(Type<QYXAnalyticsManager>& type) {
  type.AddFields<&QYXAnalyticsManager::urlProject, &QYXAnalyticsManager::geolocationUrl,
                 &QYXAnalyticsManager::exchangeRatesUrl>();
}

std::string QYXAnalyticsManager::GetUserID() {
  if (const auto known = Preferences::GetString(userId)) return *known;
  const auto seconds = (Date::UtcNow() - Date::Of(1970, 1, 1)).count();
  std::random_device chance;  // distinguishes devices that start in the same second
  const std::string id = fmt::format("{}{}", seconds, 10'000'000 + chance() % 9'999'999);
  Preferences::SetString(userId, id);
  return id;
}

Routine QYXAnalyticsManager::Launch() {
  co_await Until(GDPRGoogleNative::IsConsentSettled);
  isConsentSettled = true;
  if (!IsAllowed()) co_return;
  for (int i = 0; i < maxAttempts && (i == 0 || Device::GetFacts().advertisingId.empty()); ++i)
    co_await Seconds(attemptInterval);
  const std::string& found = Device::GetFacts().advertisingId;
  const std::string advertisingId = found.empty() ? "NoGaid" : found;
  const auto report = [self = Ref(this), advertisingId](const std::string& country) {
    const bool mayCollect = country != "IR" && country != "SY";
    AnalyticsEventsManager::SetAllowedByCountry(mayCollect);
    if (self) self->CreateUserRow(advertisingId, country, mayCollect);
  };
  PlayerOrigin::IsIran() ? report("IR") : PlayerOrigin::GetCountry(geolocationUrl, report);
}

void QYXAnalyticsManager::CreateUserRow(const std::string& advertisingId, const std::string& country,
                                        bool isCollecting) const {
  const std::string referrer = PlayerOrigin::FindInstallReferrer();
  const std::string click = PlayerOrigin::CutLinkReferrer(referrer);
  Web::Post(urlProject + prefixProject + "ProjectRow.php",
            {{"UserID", GetUserID()},
             {"RiD", advertisingId},
             {"Referrer", referrer},
             {"LinkReferrer", click},
             {"UserCountry", country},
             {"FrbActiv", isCollecting ? "True" : "False"}},
            [](const std::optional<std::string>& answer) {
              if (answer) Preferences::SetInt(hasRow, 1);
            });
  if (Preferences::Has(hasSentIds)) return;
  Analytics::Send("qyxgntsuserid", {{"qyxkey", click}});
  Analytics::Send("qyxcustomuserid", {{"customkey", GetUserID()}});
  Preferences::SetInt(hasSentIds, 1);
}

// --- Purchases

void QYXAnalyticsManager::PaidEventAfterPurchase(double price, const std::string& currency) {
  QYXAnalyticsManager* reports = Instance();
  if (!reports || !reports->isConsentSettled || !IsAllowed()) return;
  if (currency == "USD") return reports->ReportPurchase(publisherShare * price);
  Web::Get(reports->exchangeRatesUrl + currency,
           [self = Ref(reports), price](const std::optional<std::string>& text) {
             const Json answer = Json::parse(text.value_or(""), nullptr, false);
             const auto path = Json::json_pointer("/fields/rate/doubleValue");
             const bool isKnown = answer.is_object() && answer.contains(path) && answer.at(path).is_number();
             const double rate = isKnown ? answer.at(path).get<double>() : 0;
             if (self) self->ReportPurchase(rate > 0 ? publisherShare * price / rate : 0);
           });
}

void QYXAnalyticsManager::ReportPurchase(double dollars) {
  unreportedDollars += dollars;
  if (!reporting.Running()) reporting = Start(&QYXAnalyticsManager::UpdateDataBase);
}

// Waits until the server has a row for this device, which may never happen.
Routine QYXAnalyticsManager::UpdateDataBase() {
  co_await Until([] { return Preferences::Has(hasRow); });
  const std::string money = fmt::format("{:.6f}", std::exchange(unreportedDollars, 0));
  Web::Post(urlProject + prefixProject + "UpdateData.php",
            {{"UserID", GetUserID()}, {"TargetColum", "Purchases"}, {"Money", money}}, [](const auto&) {});
}

}  // namespace quill
