// Where a player comes from: his country, and the advertisement that brought him. Looked up once, then kept
// on the device.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace quill::PlayerOrigin {

bool IsIran();  // by the device's language and time zone

// Gives "UNKNOWN" when nobody could tell; the next launch then asks again. `geolocation` answers with a
// record that has the "country" of whoever asks.
void GetCountry(const std::string& geolocation, std::function<void(const std::string& country)> done);

std::string InstallReferrer();                       // "no info" where there is none
std::string CutLinkReferrer(std::string_view link);  // the click that it tells of, if any

}  // namespace quill::PlayerOrigin
