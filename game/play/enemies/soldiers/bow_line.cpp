#include "game/play/enemies/soldiers/bow_line.h"

#include "engine/object/fields.h"
#include "engine/physics/physics.h"
#include "engine/render/line_renderer.h"
#include "engine/render/sprite_renderer.h"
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
  auto* line = Get<LineRenderer>();
  line->points = {seen(*top), seen(*bottom)};
  if (mid) line->points.insert(line->points.begin() + 1, seen(*mid));
  // The string fades with the bow.
  line->startColor.a = line->endColor.a = GetInParents<SpriteRenderer>()->color.a;
}

}  // namespace quill
