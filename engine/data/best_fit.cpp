#include "engine/data/best_fit.h"

namespace quill {

Affine BestFit(std::span<const Moved> points) {
  Vec2 from, to;
  double weight = 0;
  for (const Moved& each : points) {
    from += each.from * each.weight;
    to += each.to * each.weight;
    weight += each.weight;
  }
  if (weight <= 0) return {};
  from = from / weight;
  to = to / weight;

  // Least squares. Old positions are relative to the old center, new positions to the new center.
  Vec2 x, y, spread;
  double slant = 0;
  for (const Moved& each : points) {
    const Vec2 a = each.from - from, b = (each.to - to) * each.weight;
    x += b * a.x;
    y += b * a.y;
    spread += Vec2{a.x * a.x, a.y * a.y} * each.weight;
    slant += a.x * a.y * each.weight;
  }
  const double size = spread.x * spread.y - slant * slant;
  Affine fit;
  if (size > 1e-9 * spread.x * spread.y)
    fit = {(x * spread.y - y * slant) / size, (y * spread.x - x * slant) / size, {}};
  fit.origin = to - fit.Direction(from);
  return fit;
}

}  // namespace quill
