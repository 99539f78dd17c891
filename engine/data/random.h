// Random number generators. With the same seed, a run of the game repeats exactly.
#pragma once

#include <cstdint>

#include "engine/data/vec2.h"

namespace quill::Random {

class Stream {
 public:
  explicit Stream(std::uint64_t seed) : state(seed) {}

  int Range(int from, int below);        // `below` is exclusive
  double Range(double from, double to);  // `to` is inclusive
  double Value();                        // 0 to 1, both inclusive
  Vec2 PointInUnitCircle();

 private:
  std::uint64_t Next();

  std::uint64_t state;
};

void Seed(std::uint64_t seed);

// For everything that can affect gameplay. The functions below use this stream.
extern Stream gameplay;
int Range(int from, int below);
double Range(double from, double to);
double Value();
Vec2 PointInUnitCircle();

// For purely visual or audible effects, so that a new effect doesn't change the course of a level.
extern Stream cosmetic;

}  // namespace quill::Random

namespace quill {

// A random element, or a default value if the list is empty.
template <class List>
typename List::value_type RandomValue(const List& list, Random::Stream& from = Random::gameplay) {
  const int size = static_cast<int>(std::size(list));
  return size > 0 ? list[from.Range(0, size)] : typename List::value_type{};
}

}  // namespace quill
