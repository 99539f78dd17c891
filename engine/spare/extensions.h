// Small helpers for lists, strings and directions.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/data/random.h"
#include "engine/data/vec2.h"

namespace quill {

// A random element from `startIndex` on, or an empty value if there is none.
template <class List>
typename List::value_type RandomValue(const List& list, int startIndex) {
  const int size = static_cast<int>(std::size(list));
  return startIndex < size ? list[Random::Range(startIndex, size)] : typename List::value_type{};
}
template <class List>
List& Shuffle(List& list) {
  const int size = static_cast<int>(std::size(list));
  for (int i = 0; i < size; ++i) std::swap(list[i], list[Random::Range(i, size)]);
  return list;
}

std::string ReplaceFirst(std::string source, std::string_view oldValue, std::string_view newValue);
std::string ReplaceLast(std::string source, std::string_view oldValue, std::string_view newValue);
// Cuts the text after `maxLength` characters and appends the suffix, which isn't counted.
std::string Truncate(std::string value, std::size_t maxLength, std::string_view truncationSuffix);

// Points on an edge are inside.
bool PointInTriangle2D(Vec2 p, Vec2 t0, Vec2 t1, Vec2 t2);

// The angle by which `to` has to turn counterclockwise to point in the direction of `from`: -180 to 180
// degrees. `clockwise` reverses the sign.
inline double AngleBetween(Vec2 from, Vec2 to, bool clockwise) {
  const double angle = std::atan2(Cross(to, from), Dot(to, from)) / degreesToRadians;
  return clockwise ? -angle : angle;
}

}  // namespace quill
