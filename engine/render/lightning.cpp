#include "engine/render/lightning.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(Lightning);

void Lightning::Describe(Type<Lightning>& type) {
  type.InheritFrom<LineRenderer>();
  type.AddFields<&Lightning::from, &Lightning::to, &Lightning::jag, &Lightning::variant>();
}

void Lightning::OnLateFrame() {
  constexpr double flicker = 0.05;
  constexpr int maxVariants = 16;
  points.clear();
  if (!from || !to) return;
  Random::Stream chance(static_cast<std::uint64_t>(Time::Now() / flicker) * maxVariants + variant);
  for (double& each : bends) each = chance.Range(-1.0, 1.0);
  points.push_back(from->Position());
  AddZigzag(from->Position(), to->Position(), 1);
}

// Splits the line in half, offsets the middle sideways, and repeats that with both halves.
void Lightning::AddZigzag(Vec2 start, Vec2 end, std::size_t bendIndex) {
  if (bendIndex >= bends.size()) return points.push_back(end);
  const Vec2 middle = (start + end) / 2 + (end - start).Perpendicular() * (jag / 2 * bends[bendIndex]);
  AddZigzag(start, middle, 2 * bendIndex);
  AddZigzag(middle, end, 2 * bendIndex + 1);
}

}  // namespace quill
