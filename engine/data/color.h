// A color with straight (not premultiplied) alpha. All channels are 0 to 1.
#pragma once

#include <string>
#include <string_view>

namespace quill {

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr bool operator==(const Color&) const = default;

  // Reads "#RGB", "#RRGGBB" or "#RRGGBBAA". Anything else logs an error and returns white.
  static Color FromHex(std::string_view text);
};

constexpr Color Lerp(const Color& a, const Color& b, double t) {
  const auto mix = [t](float from, float to) { return static_cast<float>(from + (to - from) * t); };
  return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

}  // namespace quill
