#include "engine/data/color.h"

#include <charconv>
#include <cstdint>

#include "engine/data/log.h"

namespace quill {

Color Color::FromHex(std::string_view text) {
  std::string digits(text.starts_with('#') ? text.substr(1) : text);
  if (digits.size() == 3) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
  if (digits.size() == 6) digits += "ff";
  std::uint32_t value = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
  if (digits.size() != 8 || error != std::errc() || end != digits.data() + digits.size()) {
    Log::Error("\"{}\" is not a color", text);
    return {};
  }
  const auto channel = [value](int shift) { return static_cast<float>((value >> shift) & 255) / 255; };
  return {channel(24), channel(16), channel(8), channel(0)};
}

}  // namespace quill
