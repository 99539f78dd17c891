// Key-value storage that survives a restart. Changes are kept in memory until `Flush` writes them to the
// disk.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace quill::Preferences {

std::optional<std::string> GetString(std::string_view key);
std::optional<std::string> GetStringOnDisk(std::string_view key);      // the last flushed value
std::optional<std::string> GetStringFromBackup(std::string_view key);  // from the backup of the previous file
void SetString(std::string_view key, std::string value);
int GetInt(std::string_view key, int missing = 0);
void SetInt(std::string_view key, int value);
bool Has(std::string_view key);
void Delete(std::string_view key);

// Replaces the file atomically and keeps the previous one as a backup. Returns false if the disk refused; the
// values then stay in memory.
bool Flush();

// Loads the file and uses it from now on. Without a call to `Open`, values are kept in memory only.
void Open(std::filesystem::path file);
void Reset();  // closes the file and clears all values

}  // namespace quill::Preferences
