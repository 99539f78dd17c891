#include "engine/render/solid_area.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"

namespace quill {

COMPONENT(SolidArea);

void SolidArea::Describe(Type<SolidArea>& type) { type.AddFields<&SolidArea::area, &SolidArea::order>(); }

namespace {

std::vector<SolidArea*> areas;

// Merges overlapping areas that span the whole view, such as the ground and the hills behind it.
SolidArea::Occluder MergeNeighbors(SolidArea::Occluder sum, const std::vector<SolidArea::Occluder>& all,
                                   const Rect& view) {
  const auto fillsWidth = [&](const Rect& area) {
    return area.min.x <= view.min.x && area.max.x >= view.max.x;
  };
  if (!fillsWidth(sum.area)) return sum;
  sum.area.min.x = view.min.x;
  sum.area.max.x = view.max.x;
  for (bool grows = true; grows;) {
    grows = false;
    for (const auto& [area, order] : all) {
      const bool isBeside = area.min.y <= sum.area.max.y && area.max.y >= sum.area.min.y;
      const bool isMore = area.min.y < sum.area.min.y || area.max.y > sum.area.max.y;
      if (!fillsWidth(area) || !isBeside || !isMore) continue;
      sum.area.min.y = std::min(sum.area.min.y, area.min.y);
      sum.area.max.y = std::max(sum.area.max.y, area.max.y);
      sum.order = std::min(sum.order, order);
      grows = true;
    }
  }
  return sum;
}

}  // namespace

std::optional<SolidArea::Occluder> SolidArea::LargestOccluder(const Rect& view, const Camera* camera,
                                                              int after) {
  static std::vector<Occluder> found;
  found.clear();
  for (const SolidArea* each : areas) {
    const bool isFilmed = camera && each->IsInScreenSpace();
    if (each->IsInScreenSpace() ? camera && (camera->target || camera->Object().Angle() != 0) : !camera)
      continue;
    const int order = each->IsInScreenSpace() ? std::numeric_limits<int>::max() : each->order;
    if (order <= after || !each->IsOpaque()) continue;
    Rect area = each->WorldArea();
    if (isFilmed) area = {camera->ToWorld(area.min), camera->ToWorld(area.max)};
    if (area.Overlaps(view)) found.push_back({area, order});
  }

  std::optional<Occluder> largest;
  constexpr double worthIt = 0.05;  // an occluder must cover more than this share of the view
  const double least = worthIt * view.Size().x * view.Size().y;
  double most = least;
  for (const Occluder& each : found) {
    // On the screen, take the topmost panel, which was opened last. In the world, take the largest area.
    const Occluder sum = camera ? MergeNeighbors(each, found, view) : each;
    const double width = std::min(sum.area.max.x, view.max.x) - std::max(sum.area.min.x, view.min.x);
    const double height = std::min(sum.area.max.y, view.max.y) - std::max(sum.area.min.y, view.min.y);
    if (width * height <= (camera ? most : least)) continue;
    most = width * height;
    largest = sum;
  }
  return largest;
}

Rect SolidArea::WorldArea() const { return BoxOf(area, Object().World()); }

void SolidArea::OnEnable() { areas.push_back(this); }
void SolidArea::OnDisable() { std::erase(areas, this); }

}  // namespace quill
