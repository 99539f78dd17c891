// Key-value storage for everything that must survive a restart: strings, integers and floats. Reads and
// writes only touch memory. The whole storage is written to the disk, as one text in the device's
// preferences, after every scene change, when the game loses focus, when it quits, and by `ForceSave`.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/object/event.h"

namespace quill::Storage {

void Init();
bool IsInited();

// A missing key reads as 0, 0.0, false or an empty string. Integers, floats and strings are separate tables:
// the same key may exist in each of them.
void SetInt(std::string_view key, std::int32_t value);
std::int32_t GetInt(std::string_view key);
void SetFloat(std::string_view key, float value);
float GetFloat(std::string_view key);
// The save format has no escaping: strings with '&' or '|' are logged and not saved.
void SetString(std::string_view key, std::string value);
std::string GetString(std::string_view key);
// 64-bit integers, saved as strings. Invalid strings read as 0.
void SetLong(std::string_view key, std::int64_t value);
std::int64_t GetLong(std::string_view key);
// Booleans, saved as integers. Only 1 reads as true.
void SetBool(std::string_view key, bool value);
bool GetBool(std::string_view key);
bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);

// Replaces '&' and '|' with \u escapes, so that `SetString` accepts the JSON text.
std::string EscapeJsonForSave(std::string_view json);

inline constexpr const char* SaveDataName = "SaveData";  // key of the save text in `Preferences`
std::string SaveData();      // copies the save to `Preferences`, without writing to the disk
bool ForceSave();            // writes to the disk; false if that failed
bool IsSafe();               // false if the last `ForceSave` failed; the player is then warned
std::string GetSavedData();  // the save text, for the cloud
inline Event<> BeforeSave;   // raised by `GetSavedData`, so that listeners can store pending values first

std::string GetDataOnDisk();  // the last save that was written successfully

// Replaces the current save. Returns false and changes nothing if any part of the text is invalid.
bool GetDataAndSetSave(const std::string& saveText);
bool CanRead(const std::string& saveText);  // valid and not empty
// Returns -1 if the text contains no version.
std::int32_t GetVersionCodeOfSavedGame(const std::string& saveText);
std::string GetStringOfSavedGame(const std::string& saveText, std::string_view key);

void Reset();  // forgets all values, as before the first `Init`

// A saved value that reads and writes like a variable. Declare each key only once, next to the code that it
// belongs to.
template <class Value>
class Saved {
 public:
  explicit constexpr Saved(const char* key) : key(key) {}

  operator Value() const {
    if constexpr (std::is_same_v<Value, bool>) return GetBool(key);
    if constexpr (std::is_same_v<Value, std::int32_t>) return GetInt(key);
    if constexpr (std::is_same_v<Value, std::int64_t>) return GetLong(key);
    if constexpr (std::is_same_v<Value, std::string>) return GetString(key);
  }
  const Saved& operator=(const Value& value) const {
    if constexpr (std::is_same_v<Value, bool>) SetBool(key, value);
    if constexpr (std::is_same_v<Value, std::int32_t>) SetInt(key, value);
    if constexpr (std::is_same_v<Value, std::int64_t>) SetLong(key, value);
    if constexpr (std::is_same_v<Value, std::string>) SetString(key, value);
    return *this;
  }
  Value Get() const { return *this; }
  bool Exists() const { return HasKey(key); }
  void Delete() const { DeleteKey(key); }

  const char* key;
};
using Flag = Saved<bool>;
using Number = Saved<std::int32_t>;
using Text = Saved<std::string>;

inline constexpr Number versionCode{"VersionCode"};  // version of the game that wrote the save

}  // namespace quill::Storage
