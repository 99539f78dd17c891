// Small things that lists, texts and directions lack.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/data/names.h"
#include "engine/data/random.h"
#include "engine/data/vec2.h"

namespace quill {

template <class List, class Wanted>
bool ContainsAll(const List& list, const Wanted& wanted) {
  return std::all_of(std::begin(wanted), std::end(wanted), [&](const auto& each) {
    return std::find(std::begin(list), std::end(list), each) != std::end(list);
  });
}
template <class List, class Wanted>
bool ContainsAny(const List& list, const Wanted& wanted) {
  return std::any_of(std::begin(wanted), std::end(wanted), [&](const auto& each) {
    return std::find(std::begin(list), std::end(list), each) != std::end(list);
  });
}

// Any element from that index on; an empty value where there is none.
template <class List>
typename List::value_type RandomValue(const List& list, int startIndex = 0) {
  const int size = static_cast<int>(std::size(list));
  return startIndex < size ? list[Random::Range(startIndex, size)] : typename List::value_type{};
}
template <NamedEnum E>
E RandomEnumValue() {
  return static_cast<E>(RandomValue(NamesOf(E{})).value);
}
template <class List>
List& Shuffle(List& list) {
  const int size = static_cast<int>(std::size(list));
  for (int i = 0; i < size; ++i) std::swap(list[i], list[Random::Range(i, size)]);
  return list;
}

std::string ReplaceFirst(std::string source, std::string_view oldValue, std::string_view newValue);
std::string ReplaceLast(std::string source, std::string_view oldValue, std::string_view newValue);
// The suffix comes on top of the greatest length.
std::string Truncate(std::string value, std::size_t maxLength, std::string_view truncationSuffix);

// Edges belong to it.
bool PointInTriangle2D(Vec2 p, Vec2 t0, Vec2 t1, Vec2 t2);

// By how far `to` turns counter-clockwise to point at `from`, -180 to 180 degrees.
inline double AngleBetween(Vec2 from, Vec2 to, bool clockwise) {
  const double angle = std::atan2(Cross(to, from), Dot(to, from)) / degreesToRadians;
  return clockwise ? -angle : angle;
}

}  // namespace quill
