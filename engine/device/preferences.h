// The device's key-value preferences: small values that survive a restart. Writes go to memory; Flush puts
// them on the disk.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace quill::Preferences {

std::optional<std::string> GetString(std::string_view key);
std::optional<std::string> GetStringOnDisk(std::string_view key);  // which may have refused newer ones
std::optional<std::string> GetStringBefore(std::string_view key);  // as the file before this one has it
void SetString(std::string_view key, std::string value);
int GetInt(std::string_view key, int missing = 0);
void SetInt(std::string_view key, int value);
bool Has(std::string_view key);
void Delete(std::string_view key);

// Replaces the file in one step and keeps the one before it: whenever the process ends, a good one is there.
// True when everything stands there; false when the disk refused, and the values stay in memory.
bool Flush();

// Where the values are kept; without a file they live in memory only. Reads what stands there.
void Open(std::filesystem::path file);
void Reset();  // forgets the file and all values

}  // namespace quill::Preferences
