#include "game/play/hits/shown_radii.h"

#include "engine/time/clock.h"

namespace quill {

COMPONENT(ShownRadii);

void ShownRadii::ShowRadius(Vec2 position, const Color& color, double radius, double timeAlive) {
  if (ShownRadii* all = Instance())
    all->circles.push_back({position, color, radius, Time::Now() + timeAlive});
}

void ShownRadii::DrawDebug(Pencil& pencil) const {
  for (const Circle& each : circles)
    if (each.radius > 0)
      pencil.DrawCircle(each.middle, each.radius, each.color);
    else
      pencil.DrawDot(each.middle, each.color);
}

void ShownRadii::OnFrame() {
  std::erase_if(circles, [](const Circle& each) { return each.end < Time::Now(); });
}

}  // namespace quill
