#include "game/profile/save/save_text.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/data/number.h"

namespace quill {

namespace {

constexpr std::string_view base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string_view StripSpacesAndPlus(std::string_view text) {
  const auto from = text.find_first_not_of(" \t\r\n");
  if (from == std::string_view::npos) return {};
  text = text.substr(from, text.find_last_not_of(" \t\r\n") - from + 1);
  if (text.starts_with('+')) text.remove_prefix(1);
  return text;
}

std::string Base64Encode(std::string_view text) {
  std::string encoded;
  for (std::size_t i = 0; i < text.size(); i += 3) {
    unsigned group = 0;
    for (std::size_t k = 0; k < 3; ++k)
      group = group << 8 | (i + k < text.size() ? static_cast<unsigned char>(text[i + k]) : 0);
    for (std::size_t k = 0; k < 4; ++k)
      encoded += i + k <= text.size() ? base64Digits[group >> (18 - 6 * k) & 63] : '=';
  }
  return encoded;
}

std::string Base64Decode(std::string_view text) {
  std::string decoded;
  unsigned group = 0;
  int bits = 0;
  for (char each : text) {
    const auto digit = base64Digits.find(each);
    if (digit == std::string_view::npos) continue;
    group = group << 6 | static_cast<unsigned>(digit);
    bits += 6;
    if (bits < 8) continue;
    bits -= 8;
    decoded += static_cast<char>(group >> bits & 255);
  }
  return decoded;
}

}  // namespace

std::string ToSaveText(const std::string& value) { return value; }
std::string ToSaveText(std::int32_t value) { return std::to_string(value); }
std::string ToSaveText(float value) { return fmt::format("{:.7G}", value); }

bool FromSaveText(std::string_view text, std::string& value) {
  value = text;
  return true;
}
bool FromSaveText(std::string_view text, std::int32_t& value) {
  const auto number = ReadWholeNumber<std::int32_t>(StripSpacesAndPlus(text));
  if (number) value = *number;
  return number.has_value();
}
bool FromSaveText(std::string_view text, float& value) {
  const auto number = ReadNumber(StripSpacesAndPlus(text));
  if (number) value = static_cast<float>(*number);
  return number && std::isfinite(value);
}

bool IsValidInSave(std::string_view text) { return text.find_first_of("&|") == std::string_view::npos; }

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  while (true) {
    const auto end = text.find(separator);
    parts.push_back(text.substr(0, end));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

std::string SerializeDictionary(const std::map<std::string, std::string>& map) {
  std::string text;
  for (const auto& [key, value] : map) text += (text.empty() ? "" : "?") + key + '+' + value;
  return Base64Encode(text);
}

std::map<std::string, std::string> DeserializeDictionary(std::string_view encoded) {
  std::map<std::string, std::string> map;
  const std::string text = Base64Decode(encoded);
  for (std::string_view item : Split(text, '?')) {
    const std::vector<std::string_view> parts = Split(item, '+');
    if (parts.size() > 1) map.emplace(parts[0], parts[1]);
  }
  return map;
}

}  // namespace quill
