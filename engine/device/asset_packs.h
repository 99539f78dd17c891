// Asset packs that are downloaded on demand, after the game is installed. Except on the web, downloads are
// simulated, as "packs" in device.json describes:
//   "Season_4_Pack": { "from": "some/folder", "megabytes": 80, "seconds": 4, "download": "no space" }
// "download" is "works", "fails", "no network", "no space", "stalls" (half-way) or "waits for wifi" (until
// the player allows mobile data).
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

namespace quill::AssetPacks {

enum class Error { None, NoNetwork, NoSpace, Other };

struct Progress {
  std::uint64_t total = 0, done = 0;  // bytes
  Error error = Error::None;
  bool waitsForWifi = false;
  bool isComplete = false;
};

bool IsDownloadedLater(const std::string& pack);  // false if the pack is installed together with the game
// The pack's folder; empty until the download is complete.
std::filesystem::path Location(const std::string& pack);
void Download(const std::string& pack, std::function<void(const Progress&)> report);
void Cancel(const std::string& pack);
void Remove(const std::string& pack);
void AskForMobileData();  // asks the player for permission

void Reset();

}  // namespace quill::AssetPacks
