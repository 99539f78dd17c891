#include "engine/data/random.h"

namespace quill::Random {

namespace {

constexpr std::uint64_t step = 0x9E3779B97F4A7C15;

}  // namespace

Stream gameplay(step);
Stream cosmetic(~step);

// Implemented here because the distributions of the standard library differ between platforms.
std::uint64_t Stream::Next() {
  std::uint64_t z = (state += step);
  z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
  z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
  return z ^ (z >> 31);
}

int Stream::Range(int from, int below) {
  if (below <= from) return from;
  return from + static_cast<int>(Next() % (static_cast<std::uint64_t>(below) - from));
}

double Stream::Value() { return static_cast<double>(Next() >> 11) / ((std::uint64_t{1} << 53) - 1); }

double Stream::Range(double from, double to) { return from + (to - from) * Value(); }

Vec2 Stream::PointInUnitCircle() { return FromAngle(Range(0.0, 360.0)) * std::sqrt(Value()); }

void Seed(std::uint64_t seed) {
  gameplay = Stream(seed);
  cosmetic = Stream(~seed);
}

int Range(int from, int below) { return gameplay.Range(from, below); }
double Range(double from, double to) { return gameplay.Range(from, to); }
double Value() { return gameplay.Value(); }
Vec2 PointInUnitCircle() { return gameplay.PointInUnitCircle(); }

}  // namespace quill::Random
