#include "engine/device/remote_config.h"

#include "engine/assets/folders.h"
#include "engine/device/device.h"

namespace quill::RemoteConfig {

namespace {

Json fetched = Json::object();
Json active = Json::object();
FetchStatus status = FetchStatus::Pending;

}  // namespace

void CheckAvailability(std::function<void(bool available)> done) {
  Device::DeliverAnswer(
      "remote", [done = std::move(done)] { done(Device::SimulatesSuccess("remote", "dependencies")); });
}

void Fetch(double /*maxAge*/, std::function<void()> done) {
  status = FetchStatus::Pending;
  Device::DeliverAnswer("remote", [done = std::move(done)] {
    const Json& settings = Device::SettingsOf("remote");
    if (settings.value("fetch", "") == "never") return;
    std::optional<Json> read;
    if (Device::SimulatesSuccess("remote", "fetch"))
      read = ReadJsonFile(AssetsFolder() / settings.value("file", "data/remote.json"));
    if (read && read->is_object()) fetched = std::move(*read);
    status = read ? FetchStatus::Success : FetchStatus::Failure;
    done();
  });
}

FetchStatus Status() { return status; }

void Activate(std::function<void()> done) {
  Device::DeliverAnswer("remote", [done = std::move(done)] {
    active = fetched;
    done();
  });
}

std::vector<std::string> Keys() {
  std::vector<std::string> keys;
  for (const auto& [key, value] : active.items()) keys.push_back(key);
  return keys;
}

std::string Text(std::string_view key) {
  const auto found = active.find(key);
  if (found == active.end()) return "";
  // The file holds nested JSON for readability, whereas the real service only knows strings.
  return found->is_string() ? found->get<std::string>() : found->dump();
}

void Reset() {
  fetched = active = Json::object();
  status = FetchStatus::Pending;
}

}  // namespace quill::RemoteConfig
