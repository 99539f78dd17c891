#include "game/profile/save/storage.h"

#include <charconv>

#include "engine/assets/scenes.h"
#include "engine/data/json.h"
#include "engine/device/preferences.h"
#include "game/profile/save/save_text.h"

namespace quill::Storage {

namespace {

constexpr const char* damagedSaveName = "SaveDataDamaged";

struct Tables {
  SaveTable<std::string> strings;
  SaveTable<std::int32_t> integers;
  SaveTable<float> floats;
};

bool inited = false;
bool isSafe = true;
bool savesWithScenes = false;
Tables tables;

// Reads all valid entries into `into`. Returns false if some were invalid.
bool ReadTables(const std::string& saveText, Tables& into) {
  const Json record = Json::parse(saveText, nullptr, false);
  if (!record.is_object()) return false;
  bool good = true;
  const auto read = [&](const char* name, auto& table) {
    const auto text = record.find(name);
    if (text == record.end() || !text->is_string() ||
        !DeserializeDictionaryLocal(text->template get_ref<const std::string&>(), table))
      good = false;
  };
  read("i", into.integers);
  read("f", into.floats);
  read("s", into.strings);
  return good;
}

void Load() {
  if (!Preferences::Has(SaveDataName)) {
    Log::Info("New Save");
    SaveData();
  }
  const std::string saveText = Preferences::GetString(SaveDataName).value_or("");
  if (ReadTables(saveText, tables)) return;
  // Keep the damaged text under another key: the next save overwrites the original.
  Preferences::SetString(damagedSaveName, saveText);
  Tables before;
  const bool isWholeBefore = ReadTables(Preferences::GetStringFromBackup(SaveDataName).value_or(""), before);
  if (isWholeBefore) tables = std::move(before);
  Log::Error("The save is damaged; it is kept as {}, and {} goes on", damagedSaveName,
             isWholeBefore ? "the one before it" : "the readable part");
}

template <class Value>
Value Get(const SaveTable<Value> Tables::*table, std::string_view key) {
  Init();
  const Value* found = (tables.*table).Find(key);
  return found ? *found : Value{};
}

template <class Value>
void Set(SaveTable<Value> Tables::*table, std::string_view key, Value value) {
  Init();
  if (!IsValidInSave(key)) {
    Log::Error("\"{}\" cannot be the name of a saved value", key);
    return;
  }
  (tables.*table).Set(key, std::move(value));
}

}  // namespace

void Init() {
  if (inited) return;
  inited = true;
  tables = {};
  Load();
  if (!std::exchange(savesWithScenes, true)) Scenes::Loaded().Add([](const std::string&) { ForceSave(); });
  Log::Info("Storage init");
}

bool IsInited() { return inited; }

void SetInt(std::string_view key, std::int32_t value) { Set(&Tables::integers, key, value); }
std::int32_t GetInt(std::string_view key) { return Get(&Tables::integers, key); }
void SetFloat(std::string_view key, float value) { Set(&Tables::floats, key, value); }
float GetFloat(std::string_view key) { return Get(&Tables::floats, key); }
std::string GetString(std::string_view key) { return Get(&Tables::strings, key); }

void SetString(std::string_view key, std::string value) {
  if (IsValidInSave(value))
    Set(&Tables::strings, key, std::move(value));
  else
    Log::Error("The text for \"{}\" holds '&' or '|' and is not saved", key);
}

void SetLong(std::string_view key, std::int64_t value) { SetString(key, std::to_string(value)); }
std::int64_t GetLong(std::string_view key) {
  const std::string text = GetString(key);
  std::int64_t value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

void SetBool(std::string_view key, bool value) { SetInt(key, value ? 1 : 0); }
bool GetBool(std::string_view key) { return GetInt(key) == 1; }

bool HasKey(std::string_view key) {
  return tables.strings.Find(key) || tables.integers.Find(key) || tables.floats.Find(key);
}

void DeleteKey(std::string_view key) {
  tables.strings.Erase(key);
  tables.integers.Erase(key);
  tables.floats.Erase(key);
}

std::string EscapeJsonForSave(std::string_view json) {
  std::string escaped;
  for (char each : json) {
    if (each == '&')
      escaped += "\\u0026";
    else if (each == '|')
      escaped += "\\u007c";
    else
      escaped += each;
  }
  return escaped;
}

std::string SaveData() {
  Json record;
  record["s"] = SerializeDictionaryLocal(tables.strings);
  record["i"] = SerializeDictionaryLocal(tables.integers);
  record["f"] = SerializeDictionaryLocal(tables.floats);
  std::string saveText = record.dump(-1, ' ', false, Json::error_handler_t::replace);
  Preferences::SetString(SaveDataName, saveText);
  return saveText;
}

bool ForceSave() {
  SaveData();
  return isSafe = Preferences::Flush();
}

bool IsSafe() { return isSafe; }

std::string GetSavedData() {
  BeforeSave.Raise();
  return SaveData();
}

std::string GetDataOnDisk() { return Preferences::GetStringOnDisk(SaveDataName).value_or(""); }

bool GetDataAndSetSave(const std::string& saveText) {
  if (saveText.empty()) return false;
  if (Tables read; !ReadTables(saveText, read)) {
    Log::Error("Something wrong in load savegame");
    return false;
  }
  Log::Warning("Loaded data hash: {}", static_cast<std::int32_t>(std::hash<std::string>()(saveText)));
  Preferences::SetString(SaveDataName, saveText);
  inited = false;
  Init();
  return true;
}

bool CanRead(const std::string& saveText) {
  Tables read;
  return !saveText.empty() && ReadTables(saveText, read);
}

std::int32_t GetVersionCodeOfSavedGame(const std::string& saveText) {
  Tables read;
  ReadTables(saveText, read);
  const std::int32_t* code = read.integers.Find(versionCode.key);
  return code ? *code : -1;
}

std::string GetStringOfSavedGame(const std::string& saveText, std::string_view key) {
  Tables read;
  ReadTables(saveText, read);
  const std::string* text = read.strings.Find(key);
  return text ? *text : "";
}

void Reset() {
  inited = false;
  isSafe = true;
  tables = {};
}

}  // namespace quill::Storage
