// The format of saved tables: "key&value|key&value", without escaping. It is also used by cloud saves and
// earlier versions, so it must never change.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace quill {

// A map that keeps the order in which the keys were first set.
template <class Value>
class SaveTable {
 public:
  const Value* Find(std::string_view key) const {
    const auto found = places.find(key);
    return found == places.end() ? nullptr : &items[found->second].second;
  }
  void Set(std::string_view key, Value value) {
    const auto [place, isNew] = places.try_emplace(std::string(key), items.size());
    if (isNew)
      items.emplace_back(key, std::move(value));
    else
      items[place->second].second = std::move(value);
  }
  void Erase(std::string_view key) {
    const auto found = places.find(key);
    if (found == places.end()) return;
    const std::size_t gone = found->second;
    places.erase(found);
    items.erase(items.begin() + gone);
    for (auto& [name, place] : places)
      if (place > gone) --place;
  }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }
  std::size_t size() const { return items.size(); }

 private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  std::vector<std::pair<std::string, Value>> items;
  std::unordered_map<std::string, std::size_t, Hash, std::equal_to<>> places;
};

// Converts values to text and back, independent of the device's locale. `FromSaveText` returns false if the
// text is invalid.
std::string ToSaveText(const std::string& value);
std::string ToSaveText(std::int32_t value);
std::string ToSaveText(float value);
bool FromSaveText(std::string_view text, std::string& value);
bool FromSaveText(std::string_view text, std::int32_t& value);
bool FromSaveText(std::string_view text, float& value);

bool IsValidInSave(std::string_view text);  // false if the text contains '&' or '|'

std::vector<std::string_view> Split(std::string_view text, char separator);

template <class Map>
std::string SerializeDictionaryLocal(const Map& map) {
  std::string text;
  for (const auto& [key, value] : map) {
    if (!text.empty()) text += '|';
    text += key;
    text += '&';
    text += ToSaveText(value);
  }
  return text;
}

// Reads all valid entries into `table`. Returns false if some were invalid.
template <class Value>
bool DeserializeDictionaryLocal(std::string_view text, SaveTable<Value>& table) {
  if (text.empty()) return true;
  bool good = true;
  for (std::string_view item : Split(text, '|')) {
    const std::vector<std::string_view> parts = Split(item, '&');
    Value value;
    if (parts.size() > 1 && FromSaveText(parts[1], value))
      table.Set(parts[0], std::move(value));
    else
      good = false;
  }
  return good;
}

// A second format for a whole map in one value: "key+value?key+value", Base64-encoded.
std::string SerializeDictionary(const std::map<std::string, std::string>& map);
std::map<std::string, std::string> DeserializeDictionary(std::string_view encoded);

}  // namespace quill
