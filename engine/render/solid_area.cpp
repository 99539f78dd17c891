#include "engine/render/solid_area.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/render/renderer.h"

namespace quill {

COMPONENT(SolidArea);

void SolidArea::Describe(Type<SolidArea>& type) { type.Fields<&SolidArea::area, &SolidArea::order>(); }

namespace {

std::vector<SolidArea*> areas;

}  // namespace

const SolidArea* SolidArea::LargestIn(const Rect& view) {
  const SolidArea* largest = nullptr;
  constexpr double worthIt = 0.05;  // of the view
  double most = worthIt * view.Size().x * view.Size().y;
  for (const SolidArea* each : areas) {
    const Rect area = each->InWorld();
    const double width = std::min(area.max.x, view.max.x) - std::max(area.min.x, view.min.x);
    const double height = std::min(area.max.y, view.max.y) - std::max(area.min.y, view.min.y);
    if (width <= 0 || height <= 0 || width * height <= most) continue;
    most = width * height;
    largest = each;
  }
  return largest;
}

Rect SolidArea::InWorld() const { return BoxOf(area, Object().World()); }

void SolidArea::OnEnable() { areas.push_back(this); }
void SolidArea::OnDisable() { std::erase(areas, this); }

}  // namespace quill
