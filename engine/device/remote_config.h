// Settings that the developers can change on a server after release. The server is simulated:
// the values come from assets/data/remote.json, and "remote" in device.json can make requests fail.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(FetchStatus, Pending, Success, Failure, Throttled)

namespace RemoteConfig {

void CheckAvailability(std::function<void(bool available)> done);
// Fetches the values unless the cached ones are younger than `maxAge` seconds. `done` may never be called; if
// it is, `Status` has the result.
void Fetch(double maxAge, std::function<void()> done);
FetchStatus Status();
// Makes the fetched values available through `Text` and `Keys`.
void Activate(std::function<void()> done);

std::vector<std::string> Keys();
std::string Text(std::string_view key);  // empty if the key is missing
void Reset();

}  // namespace RemoteConfig

}  // namespace quill
