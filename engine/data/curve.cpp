#include "engine/data/curve.h"

#include <algorithm>

#include "engine/object/fields.h"

namespace quill {

void CurveKey::Describe(Type<CurveKey>& type) {
  type.AddFields<&CurveKey::at, &CurveKey::value, &CurveKey::slopeBefore, &CurveKey::slopeAfter>();
}

void Curve::Describe(Type<Curve>& type) { type.AddFields<&Curve::keys>(); }

double Curve::At(double x) const {
  if (keys.empty()) return 0;
  const auto next = std::ranges::find_if(keys, [&](const CurveKey& each) { return each.at > x; });
  if (next == keys.begin()) return keys.front().value;
  if (next == keys.end()) return keys.back().value;
  const CurveKey &a = *(next - 1), &b = *next;
  const double length = b.at - a.at, t = (x - a.at) / length, u = 1 - t;
  return a.value * (1 + 2 * t) * u * u + b.value * (1 + 2 * u) * t * t +
         length * t * u * (a.slopeAfter * u - b.slopeBefore * t);
}

}  // namespace quill
