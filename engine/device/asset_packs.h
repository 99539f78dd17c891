// Parts of the game that the store sends only when they are needed. "packs" in device.json lists the
// stand-in's:
//   "Season_4_Pack": { "from": "some/folder", "megabytes": 80, "seconds": 4, "download": "no space" }
// download: "works", "no network", "no space", "stalls" half-way, or "waits for wifi" until mobile data may
// be used.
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

bool ComesLater(const std::string& pack);  // or with the game itself
// Where it lies; empty while it is not wholly there.
std::filesystem::path Location(const std::string& pack);
void Download(const std::string& pack, std::function<void(const Progress&)> report);
void Cancel(const std::string& pack);
void Remove(const std::string& pack);
void AllowMobileData();  // asks the player

void Reset();

}  // namespace quill::AssetPacks
