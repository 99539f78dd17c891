// Values that the game's makers may change after it was sold. The stand-in reads them from
// assets/data/remote.json; see "remote" in device.json.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(FetchStatus, Pending, Success, Failure, Throttled)

namespace RemoteConfig {

void CheckDependencies(std::function<void(bool available)> done);
// Ends by itself or not at all; Status() then tells how. Older answers than maxAge seconds are asked for
// anew.
void Fetch(double maxAge, std::function<void()> done);
FetchStatus Status();
// From now on the fetched values are those that Text and Keys give.
void Activate(std::function<void()> done);

std::vector<std::string> Keys();
std::string Text(std::string_view key);  // empty where there is none
void Reset();

}  // namespace RemoteConfig

}  // namespace quill
