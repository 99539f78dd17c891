#include "engine/device/asset_packs.h"

#include "engine/device/device.h"
#include "engine/time/clock.h"
#include "engine/time/routine.h"

namespace quill::AssetPacks {

namespace {

constexpr double reportInterval = 0.25;  // seconds

// The ID of each pack's current download. A download ends when it no longer finds its own ID here, because it
// was canceled or the pack is being downloaded again.
std::map<std::string, int> downloads;
int lastDownload = 0;
bool mayUseMobileData = false;

std::filesystem::path FolderOf(const std::string& pack) { return Device::DataFolder() / "packs" / pack; }

Error ErrorOf(const std::string& outcome) {
  if (outcome == "no network") return Error::NoNetwork;
  if (outcome == "no space") return Error::NoSpace;
  return outcome == "fails" ? Error::Other : Error::None;
}

// Copies into a temporary folder and renames it last, so that an interrupted download never looks complete.
bool Install(const std::string& pack, const std::filesystem::path& from) {
  const std::filesystem::path whole = FolderOf(pack), draft = whole.string() + ".part";
  std::error_code error;
  std::filesystem::remove_all(draft, error);
  std::filesystem::create_directories(draft, error);
  if (!from.empty()) std::filesystem::copy(from, draft, std::filesystem::copy_options::recursive, error);
  if (!error) std::filesystem::rename(draft, whole, error);
  if (error) Log::Error("{}: {}", whole.string(), error.message());
  return !error;
}

Routine DownloadRoutine(std::string pack, int number, std::function<void(const Progress&)> report) {
  const Json settings = Device::SettingsOf("packs").value(pack, Json::object());
  const std::string outcome = settings.value("download", "works");
  const double seconds = settings.value("seconds", 0.0);
  Progress progress{.total = settings.value("megabytes", std::uint64_t{1}) << 20, .error = ErrorOf(outcome)};
  const auto isUnderWay = [&] { return downloads[pack] == number; };
  if (progress.error != Error::None) {
    downloads.erase(pack);
    report(progress);
    co_return;
  }
  for (double passed = 0; passed < seconds; passed += reportInterval) {
    co_await RealSeconds(reportInterval);
    if (!isUnderWay()) co_return;
    progress.waitsForWifi = outcome == "waits for wifi" && !mayUseMobileData;
    if (progress.waitsForWifi) passed = 0;
    if (outcome == "stalls" && passed > seconds / 2) continue;
    progress.done = static_cast<std::uint64_t>(progress.total * passed / seconds);
    report(progress);
  }
  if (outcome == "stalls") co_return;
  downloads.erase(pack);
  progress.done = progress.total;
  progress.isComplete = Install(pack, settings.value("from", ""));
  if (!progress.isComplete) progress.error = Error::Other;
  report(progress);
}

}  // namespace

bool IsDownloadedLater(const std::string& pack) { return Device::SettingsOf("packs").contains(pack); }

std::filesystem::path Location(const std::string& pack) {
  return !Device::DataFolder().empty() && std::filesystem::exists(FolderOf(pack)) ? FolderOf(pack)
                                                                                  : std::filesystem::path();
}

void Download(const std::string& pack, std::function<void(const Progress&)> report) {
  downloads[pack] = ++lastDownload;
  static_cast<void>(DownloadRoutine(pack, lastDownload, std::move(report)));
}

void Cancel(const std::string& pack) { downloads.erase(pack); }

void Remove(const std::string& pack) {
  std::error_code ignored;
  std::filesystem::remove_all(FolderOf(pack), ignored);
}

void AskForMobileData() {
  Device::DeliverAnswer("packs", [] { mayUseMobileData = Device::SimulatesSuccess("packs", "mobileData"); });
}

void Reset() {
  downloads.clear();
  mayUseMobileData = false;
}

}  // namespace quill::AssetPacks
