// Packs of later seasons come from the page's server. packs.js fetches and caches them, and puts their files
// among all others. So the folder of a pack stays empty and only signals that the pack is complete.
#include "engine/device/asset_packs.h"

#include <emscripten/emscripten.h>

#include "engine/time/clock.h"
#include "engine/time/routine.h"

namespace quill::AssetPacks {

namespace {

enum class State { UnderWay, WaitsForWifi, Failed };

std::map<std::string, int> downloads;  // the latest request for each active download
int lastDownload = 0;

// Starts the download unless it is running. Returns its state.
State RequestDownload(const std::string& pack) {
  return State{EM_ASM_INT({ return Module.packs.download(UTF8ToString($0)); }, pack.c_str())};
}

Routine Watch(std::string pack, int number, std::function<void(const Progress&)> report) {
  while (downloads[pack] == number) {
    const State state = RequestDownload(pack);
    const Progress progress{.total = static_cast<std::uint64_t>(EM_ASM_DOUBLE(
                                { return Module.packs.length(UTF8ToString($0)); }, pack.c_str())),
                            .done = static_cast<std::uint64_t>(
                                EM_ASM_DOUBLE({ return Module.packs.done(UTF8ToString($0)); }, pack.c_str())),
                            .error = state == State::Failed ? Error::NoNetwork : Error::None,
                            .waitsForWifi = state == State::WaitsForWifi,
                            .isComplete = !Location(pack).empty()};
    report(progress);
    if (progress.isComplete || state == State::Failed) co_return;
    co_await NextFrame();
  }
}

}  // namespace

bool IsDownloadedLater(const std::string& pack) {
  return EM_ASM_INT({ return Module.packs.comesLater(UTF8ToString($0)); }, pack.c_str());
}

std::filesystem::path Location(const std::string& pack) {
  const std::filesystem::path folder = "/packs/" + pack;
  return std::filesystem::exists(folder) ? folder : std::filesystem::path();
}

void Download(const std::string& pack, std::function<void(const Progress&)> report) {
  downloads[pack] = ++lastDownload;
  static_cast<void>(Watch(pack, lastDownload, std::move(report)));
}

void Cancel(const std::string& pack) { downloads.erase(pack); }  // parts that have arrived are kept
void Remove(const std::string&) {}
void AskForMobileData() { EM_ASM(Module.packs.allowMobileData()); }
void Reset() { downloads.clear(); }

}  // namespace quill::AssetPacks
