// The game's one source of chance. Seeded, a run repeats exactly.
#pragma once

#include <cstdint>

#include "engine/data/vec2.h"

namespace quill::Random {

void Seed(std::uint64_t seed);

int Range(int from, int below);        // the upper bound is excluded
double Range(double from, double to);  // the upper bound is included
double Value();                        // 0 to 1
Vec2 InsideCircle();                   // a point of the unit disc

}  // namespace quill::Random
