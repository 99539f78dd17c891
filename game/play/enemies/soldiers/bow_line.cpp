#include "game/play/enemies/soldiers/bow_line.h"

#include "engine/object/fields.h"
#include "engine/render/line_renderer.h"

namespace quill {

COMPONENT(BowLine);

void BowLine::Describe(Type<BowLine>& type) { type.Fields<&BowLine::top, &BowLine::mid, &BowLine::bottom>(); }

void BowLine::SetOrder(int order) { Get<LineRenderer>()->order = order; }

void BowLine::OnLateFrame() {
  auto& points = Get<LineRenderer>()->points;
  points = {top->Position(), bottom->Position()};
  if (mid) points.insert(points.begin() + 1, mid->Position());
}

}  // namespace quill
