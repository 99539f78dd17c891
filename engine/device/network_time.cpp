#include "engine/device/network_time.h"

#include "engine/device/device.h"
#include "engine/device/web.h"
#include "engine/time/date.h"
#include "engine/time/worker.h"

namespace quill::NetworkTime {

namespace {

constexpr int timeoutMilliseconds = 5000;
constexpr std::size_t packetSize = 48;
constexpr std::uint64_t secondsIn2036 = 1ull << 32;  // since 1900: the 32-bit counter wraps around in 2036
constexpr char request = 0x1B;                       // SNTP version 3, client mode

std::uint64_t Number(std::string_view bytes, std::size_t from) {
  std::uint64_t number = 0;
  for (const char each : bytes.substr(from, 4)) number = number << 8 | static_cast<unsigned char>(each);
  return number;
}

Completion<Answer> AskSimulatedServer() {
  Completion<Answer> answer;
  Device::DeliverAnswer("time", [answer]() mutable {
    const Date now = Date::UtcNow() + std::chrono::seconds(Device::SettingsOf("time").value("ahead", 0));
    answer.Complete(Device::SimulatesSuccess("time", "ask") ? Answer(now.ticks) : std::nullopt);
  });
  return answer;
}

}  // namespace

Completion<Answer> Ask(const std::string& host, int port) {
  if (host.empty()) return AskSimulatedServer();
  return Worker::Run([host, port]() -> Answer {
    std::string packet(packetSize, '\0');
    packet[0] = request;
    const auto reply = Web::SendDatagram(host, port, packet, timeoutMilliseconds);
    return reply ? ReadReply(*reply) : std::nullopt;
  });
}

// Rejects servers whose own clock isn't synchronized (stratum 0 or above 15).
Answer ReadReply(std::string_view bytes) {
  if (bytes.size() < packetSize) return std::nullopt;
  constexpr int serverMode = 4, lastStratum = 15;
  const int mode = bytes[0] & 7, stratum = static_cast<unsigned char>(bytes[1]);
  std::uint64_t seconds = Number(bytes, 40);
  const std::uint64_t fraction = Number(bytes, 44);
  if (mode != serverMode || stratum < 1 || stratum > lastStratum || seconds == 0) return std::nullopt;
  const Date epoch = Date::Of(1900, 1, 1);
  if (seconds < secondsIn2036 / 2) seconds += secondsIn2036;
  return (epoch + std::chrono::seconds(seconds)).ticks +
         static_cast<std::int64_t>(fraction * Time::ticksPerSecond >> 32);
}

}  // namespace quill::NetworkTime
