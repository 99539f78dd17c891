#include "engine/render/solid_area.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"

namespace quill {

COMPONENT(SolidArea);

void SolidArea::Describe(Type<SolidArea>& type) { type.Fields<&SolidArea::area, &SolidArea::order>(); }

namespace {

std::vector<SolidArea*> areas;

}  // namespace

std::optional<SolidArea::Hidden> SolidArea::LargestIn(const Rect& view, const Camera* camera) {
  std::optional<Hidden> largest;
  constexpr double worthIt = 0.05;  // of the view
  double most = worthIt * view.Size().x * view.Size().y;
  for (const SolidArea* each : areas) {
    const bool isFilmed = camera && each->OnScreen();
    if (each->OnScreen() ? camera && (camera->target || camera->Object().Angle() != 0) : !camera) continue;
    if (!each->IsSolid()) continue;
    Hidden hidden{each->InWorld(), each->order};
    if (each->OnScreen()) hidden.order = std::numeric_limits<int>::max();
    if (isFilmed) hidden.area = {camera->ToWorld(hidden.area.min), camera->ToWorld(hidden.area.max)};
    const double width = std::min(hidden.area.max.x, view.max.x) - std::max(hidden.area.min.x, view.min.x);
    const double height = std::min(hidden.area.max.y, view.max.y) - std::max(hidden.area.min.y, view.min.y);
    if (width <= 0 || height <= 0 || width * height <= most) continue;
    most = width * height;
    largest = hidden;
  }
  return largest;
}

Rect SolidArea::InWorld() const { return BoxOf(area, Object().World()); }

void SolidArea::OnEnable() { areas.push_back(this); }
void SolidArea::OnDisable() { std::erase(areas, this); }

}  // namespace quill
