#include "game/services/reports/player_origin.h"

#include "engine/data/json.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/device/web.h"
#include "engine/time/routine.h"
#include "game/services/start/remote_config_manager.h"

namespace quill::PlayerOrigin {

namespace {

// The Cyrillic letter \u0421 must stay: existing installations use this key.
constexpr const char* countryKey = "geoInfo\u0421ountry";
constexpr const char* referrerKey = "useeferrerstr";
constexpr const char* unknown = "UNKNOWN";

using Done = std::function<void(const std::string&)>;

void AskGeolocation(const std::string& address, const Done& done) {
  Web::Get(address, [done](const std::optional<std::string>& text) {
    const Json answer = Json::parse(text.value_or(""), nullptr, false);
    const bool isTold = answer.is_object() && answer.contains("country") && answer["country"].is_string();
    const std::string country = isTold ? answer["country"].get<std::string>() : "";
    if (country.empty()) return done(unknown);
    Preferences::SetString(countryKey, country);
    done(country);
  });
}

// The remote configuration takes precedence over the geolocation service.
Routine FindCountry(std::string geolocationUrl, Done done) {
  co_await Until(RemoteConfigManager::SettingsLoaded);
  const std::string remote = RemoteConfigManager::GetString("UserCountry");
  if (remote.empty() || remote == unknown) {
    AskGeolocation(geolocationUrl, done);
    co_return;
  }
  Preferences::SetString(countryKey, remote);
  done(remote);
}

}  // namespace

bool IsIran() {
  const Device::Facts& facts = Device::GetFacts();
  return facts.timeZone == "Iran" || facts.timeZone == "Asia/Tehran" || facts.timeZone == "+0330" ||
         facts.language == "fa" || facts.language3 == "fas" || facts.language3 == "per";
}

void GetCountry(const std::string& geolocationUrl, Done done) {
  if (const auto stored = Preferences::GetString(countryKey)) return done(*stored);
  static_cast<void>(FindCountry(geolocationUrl, std::move(done)));
}

std::string FindInstallReferrer() {
  if (const auto stored = Preferences::GetString(referrerKey)) return *stored;
  const std::string& told = Device::GetFacts().installReferrer;
  const std::string referrer = told.empty() ? "no info" : told;
  Preferences::SetString(referrerKey, referrer);
  return referrer;
}

std::string CutLinkReferrer(std::string_view link) {
  constexpr std::string_view start = "gclid=", end = "&gbraid=";
  const std::size_t at = link.find(start);
  if (at == std::string_view::npos) return "";
  link.remove_prefix(at + start.size());
  return std::string(link.substr(0, link.find(end)));
}

}  // namespace quill::PlayerOrigin
