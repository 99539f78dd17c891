#include "engine/device/preferences.h"

#include <charconv>
#include <cstring>
#include <fstream>
#include <map>

#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/device/files.h"

namespace quill::Preferences {

namespace {

using Values = std::map<std::string, std::string, std::less<>>;

std::filesystem::path file;
Values values;
std::string written;  // text of the last successful `Flush`; identical texts are skipped

std::filesystem::path BackupFile() { return std::filesystem::path(file) += ".previous"; }

// Imported texts may contain invalid UTF-8. Replace those characters: otherwise `dump` would throw, and
// nothing could be saved.
std::string TextOf(const Json& json) { return json.dump(1, ' ', false, Json::error_handler_t::replace); }

// Checksum of all names and values. It is stored as a number because earlier versions of the game keep only
// strings: when those versions save, they drop the checksum instead of leaving an outdated one.
constexpr const char* checksumName = "Sum";

std::uint32_t ChecksumOf(const Json& json) {  // FNV-1a: the same result on every platform
  std::uint32_t sum = 2166136261;
  for (const unsigned char each : TextOf(json)) sum = (sum ^ each) * 16777619;
  return sum;
}

std::optional<Values> Read(const std::filesystem::path& path, bool mayBeDamaged = false) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(path, error)) return std::nullopt;  // reading a folder would throw
  std::ifstream stream(path, std::ios::binary);
  if (!stream) return std::nullopt;
  Json json = Json::parse(stream, nullptr, false);
  if (!json.is_object()) return std::nullopt;
  const Json sum = json.value(checksumName, Json());
  json.erase(checksumName);
  if (!mayBeDamaged && sum.is_number() && sum != ChecksumOf(json)) return std::nullopt;
  Values read;
  for (const auto& [key, value] : json.items())
    if (value.is_string()) read[key] = value.get<std::string>();
  return read;
}

std::optional<std::string> Find(const Values& among, std::string_view key) {
  const auto found = among.find(key);
  return found == among.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace

std::optional<std::string> GetString(std::string_view key) { return Find(values, key); }
std::optional<std::string> GetStringOnDisk(std::string_view key) {
  return Find(Read(file).value_or(Values()), key);
}
std::optional<std::string> GetStringFromBackup(std::string_view key) {
  return Find(Read(BackupFile()).value_or(Values()), key);
}

void SetString(std::string_view key, std::string value) { values[std::string(key)] = std::move(value); }

int GetInt(std::string_view key, int missing) {
  const auto text = GetString(key);
  if (!text) return missing;
  int value = missing;
  std::from_chars(text->data(), text->data() + text->size(), value);
  return value;
}

void SetInt(std::string_view key, int value) { SetString(key, std::to_string(value)); }
bool Has(std::string_view key) { return values.contains(key); }

void Delete(std::string_view key) {
  const auto found = values.find(key);
  if (found != values.end()) values.erase(found);
}

bool Flush() {
  if (file.empty()) return true;
  Json json = Json::object();
  for (const auto& [key, value] : values) json[key] = value;
  json[checksumName] = ChecksumOf(json);
  const std::filesystem::path fresh = std::filesystem::path(file) += ".new";
  std::string text = TextOf(json);
  if (text == written) return true;

  std::error_code error;
  std::filesystem::create_directories(file.parent_path(), error);
  if (!WriteAndFlush(fresh, text)) {
    Log::Error("Preferences could not be written: {}", std::strerror(errno));
    return false;
  }
  // Hard-link the old file as the backup first, so that a valid file exists at every moment.
  if (std::filesystem::exists(file, error)) {
    std::filesystem::remove(BackupFile(), error);
    std::filesystem::create_hard_link(file, BackupFile(), error);
  }
  std::filesystem::rename(fresh, file, error);
  if (error) {
    Log::Error("Preferences could not be replaced: {}", error.message());
    return false;
  }
  if (!FlushFolder(file.parent_path())) return false;  // `written` is unchanged, so the next call tries again
  written = std::move(text);
  return true;
}

void Open(std::filesystem::path path) {
  values.clear();
  written.clear();
  file = std::filesystem::absolute(std::move(path));
  const auto before = Read(BackupFile());
  if (auto read = Read(file, !before)) {  // without a backup, a damaged file is better than none
    values = std::move(*read);
    return;
  }
  std::error_code error;  // if the folder can't be read, the game still starts
  if (std::filesystem::exists(file, error)) {
    // Move the damaged file away. Otherwise the next `Flush` would make it the backup, in place of the good
    // one.
    Log::Error("{} is damaged; the one before it is used", file.string());
    const std::filesystem::path damaged = std::filesystem::path(file) += ".damaged";
    std::filesystem::remove_all(damaged, error);
    std::filesystem::rename(file, damaged, error);
  }
  values = before.value_or(Values());
}

void Reset() {
  file.clear();
  values.clear();
  written.clear();
}

}  // namespace quill::Preferences
