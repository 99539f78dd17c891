// The game's sources of chance. Seeded, a run repeats exactly.
#pragma once

#include <cstdint>

#include "engine/data/vec2.h"

namespace quill::Random {

class Stream {
 public:
  explicit Stream(std::uint64_t seed) : state(seed) {}

  int Range(int from, int below);        // the upper bound is excluded
  double Range(double from, double to);  // the upper bound is included
  double Value();                        // 0 to 1
  Vec2 InsideCircle();                   // a point of the unit disc

 private:
  std::uint64_t Next();

  std::uint64_t state;
};

void Seed(std::uint64_t seed);

// For what can change the course of a game.
extern Stream course;
int Range(int from, int below);
double Range(double from, double to);
double Value();
Vec2 InsideCircle();

// For what is only seen or heard: one more sparkle loses no level.
extern Stream looks;

}  // namespace quill::Random

namespace quill {

// Any element; an empty value where there is none.
template <class List>
typename List::value_type RandomValue(const List& list, Random::Stream& from = Random::course) {
  const int size = static_cast<int>(std::size(list));
  return size > 0 ? list[from.Range(0, size)] : typename List::value_type{};
}

}  // namespace quill
