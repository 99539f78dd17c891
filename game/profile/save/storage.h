// Everything that must survive a restart: texts, whole numbers and fractions by name. Reading and writing
// touch only memory; the whole store goes to the device's preferences as one text when a scene has loaded,
// when the game loses focus, when it ends, and on ForceSave.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/object/event.h"

namespace quill::Storage {

void Init();
bool IsInited();

// A missing key reads 0, 0.0, the empty text or false. The three tables are independent of each other.
void SetInt(std::string_view key, std::int32_t value);
std::int32_t GetInt(std::string_view key);
void SetFloat(std::string_view key, float value);
float GetFloat(std::string_view key);
// The save has no escapes: a text with '&' or '|' is refused and logged.
void SetString(std::string_view key, std::string value);
std::string GetString(std::string_view key);
// Numbers too large for SetInt stand in the save as texts. One that doesn't read is 0.
void SetLong(std::string_view key, std::int64_t value);
std::int64_t GetLong(std::string_view key);
// Flags are whole numbers; only 1 is true.
void SetBool(std::string_view key, bool value);
bool GetBool(std::string_view key);
bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);

// JSON may carry anything: writes '&' and '|' as \u escapes, so that SetString takes it.
std::string EscapeJson(std::string_view json);

inline constexpr const char* SaveDataName = "SaveData";  // of that text among the preferences
std::string SaveData();                                  // into the preferences, not yet to the disk
bool ForceSave();                                        // to the disk; true when all of it stands there
bool IsSafe();               // the disk took the last one; else the player should know
std::string GetSavedData();  // for the cloud
inline Event<> Collecting;   // that text is being made: who counts something writes it now

std::string GetDataOnDisk();  // which may have refused newer ones

// Puts another save in the place of this one. False, and nothing changed, when any of it does not read.
bool GetDataAndSetSave(const std::string& saveText);
bool CanRead(const std::string& saveText);  // whole and not empty
// -1 when the text tells none.
std::int32_t GetVersionCodeOfSavedGame(const std::string& saveText);
std::string GetStringOfSavedGame(const std::string& saveText, std::string_view key);

void Reset();  // as before the first Init

// A value of the store that reads and writes like a variable. It is declared once, with whom it belongs to.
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

inline constexpr Number versionCode{"VersionCode"};  // of the game that wrote the save

}  // namespace quill::Storage
