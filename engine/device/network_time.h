// What time it is by the network: one SNTP question. A server without a host is a stand-in; "time" in
// device.json tells by how many seconds the true time is ahead of the device's clock, or that nobody answers:
//   { "ahead": -3600, "ask": "fails" }
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/time/completion.h"

namespace quill::NetworkTime {

// In UTC, counted like Time::LocalTicks; nothing when no server's answer came in time.
using Answer = std::optional<std::int64_t>;

Completion<Answer> Ask(const std::string& host, int port = 123);

Answer ReadReply(std::string_view bytes);

}  // namespace quill::NetworkTime
