#include "game/play/enemies/soldiers/bow_line.h"

#include "engine/object/fields.h"
#include "engine/physics/physics.h"
#include "engine/render/line_renderer.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(BowLine);

void BowLine::Describe(Type<BowLine>& type) {
  type.AddFields<&BowLine::top, &BowLine::mid, &BowLine::bottom>();
}

void BowLine::SetDrawingOrder(int order) { Get<LineRenderer>()->order = order; }

void BowLine::OnLateFrame() {
  const auto seen = [](const SceneObject& end) {
    return Physics::InterpolatedTransform(end, Time::StepFraction()).origin;
  };
  auto& points = Get<LineRenderer>()->points;
  points = {seen(*top), seen(*bottom)};
  if (mid) points.insert(points.begin() + 1, seen(*mid));
}

}  // namespace quill
