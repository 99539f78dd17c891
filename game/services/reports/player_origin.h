// The player's country, and the ad that led to the installation. Both are looked up once and then stored on
// the device.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace quill::PlayerOrigin {

bool IsIran();  // judged by the device's language and time zone

// Passes "UNKNOWN" if the country can't be found; the next launch then tries again. `geolocationUrl` is the
// address of a service that returns JSON with the "country" of the caller.
void GetCountry(const std::string& geolocationUrl, std::function<void(const std::string& country)> done);

std::string FindInstallReferrer();                   // "no info" if there is none
std::string CutLinkReferrer(std::string_view link);  // extracts the click id (gclid); empty if there is none

}  // namespace quill::PlayerOrigin
