#include "engine/device/game_services.h"

#include "engine/device/device.h"
#include "engine/device/files.h"

namespace quill::GameServices {

namespace {

constexpr const char* service = "account";

bool signedIn = false;
std::map<std::string, Slot> slots;  // used if there is no data folder

// Devices that share an account share a folder.
std::filesystem::path SlotFile(const std::string& name) {
  const std::string shared = Device::SettingsOf(service).value("folder", "");
  return (shared.empty() ? Device::DataFolder() / "cloud" : std::filesystem::path(shared)) / (name + ".json");
}

std::optional<Slot> Read(const std::string& name) {
  if (Device::DataFolder().empty()) return slots[name];
  std::error_code unreadable;
  if (!std::filesystem::exists(SlotFile(name), unreadable)) return Slot();
  const auto text = ReadJsonFile(SlotFile(name));
  if (!text || !text->is_object()) return std::nullopt;
  return Slot{text->value("bytes", ""), text->value("description", ""), text->value("playedSeconds", 0.0)};
}

bool Write(const std::string& name, const Slot& slot) {
  if (Device::DataFolder().empty()) {
    slots[name] = slot;
    return true;
  }
  const Json text = {
      {"bytes", slot.bytes}, {"description", slot.description}, {"playedSeconds", slot.playedSeconds}};
  return ReplaceFile(SlotFile(name), text.dump(1, ' ', false, Json::error_handler_t::replace));
}

}  // namespace

void Start(const std::string& environment, std::function<void(std::optional<std::string>)> done) {
  Device::DeliverAnswer(service, [environment, done = std::move(done)] {
    if (!Device::SimulatesSuccess(service, "start")) return done("The game services don't answer");
    Log::Info("The game services have started: {}", environment);
    done(std::nullopt);
  });
}

void SignIn(bool /*interactive*/, std::function<void(bool success)> done) {
  Device::DeliverAnswer(service, [done = std::move(done)] {
    signedIn = Device::SettingsOf(service).value("signIn", "fails") == "works";
    done(signedIn);
  });
}

void SignOut() { signedIn = false; }
bool IsSignedIn() { return signedIn; }

void ReadSlot(const std::string& name, std::function<void(std::optional<Slot>)> done) {
  Device::DeliverAnswer(service, [name, done = std::move(done)] {
    done(signedIn && Device::SimulatesSuccess(service, "read") ? Read(name) : std::nullopt);
  });
}

void WriteSlot(const std::string& name, Slot slot, std::function<void(bool success)> done) {
  Device::DeliverAnswer(service, [name, slot = std::move(slot), done = std::move(done)] {
    done(signedIn && Device::SimulatesSuccess(service, "write") && Write(name, slot));
  });
}

void ReportAchievement(const std::string& id, double percent, std::function<void(bool success)> done) {
  Device::DeliverAnswer(service, [id, percent, done = std::move(done)] {
    if (signedIn) Log::Info("Achievement {}: {} %", id, percent);
    done(signedIn);
  });
}

void Reset() {
  signedIn = false;
  slots.clear();
}

}  // namespace quill::GameServices
