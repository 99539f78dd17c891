// The current time from an SNTP server. Without a host name, the answer is simulated: "time" in device.json
// sets how many seconds the true time is ahead of the device's clock, or that the request fails:
//   { "ahead": -3600, "ask": "fails" }
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/time/completion.h"

namespace quill::NetworkTime {

// UTC, in the same ticks as `Time::LocalTicks`; nullopt if no server answered in time.
using Answer = std::optional<std::int64_t>;

Completion<Answer> Ask(const std::string& host, int port = 123);

// Parses a server's reply packet.
Answer ReadReply(std::string_view bytes);

}  // namespace quill::NetworkTime
