// How earth is heaped up from blocks, hills and holes: where it is solid, where its surface runs, how its
// layers lie.
#pragma once

#include <utility>
#include <vector>

#include "engine/data/polygon.h"
#include "engine/terrain/pixel_grid.h"

namespace quill {

// Earth under a stretch of upper edge, which may rise or fall.
struct Bank {
  Rect area;  // up to the higher end
  double leftTop = 0, rightTop = 0;
  double artTop = 0;  // where its picture begins; higher than the bank if that continues another

  bool IsLevel() const { return leftTop == rightTop; }
  double TopAt(double x) const {
    return leftTop + (rightTop - leftTop) * (x - area.min.x) / (area.max.x - area.min.x);
  }
  std::pair<double, double> Above(double height) const;  // from where to where it rises above it
};

class GroundShape {
 public:
  // A stretch of upper edge under the open sky.
  struct Surface {
    double left, right, height;
  };

  GroundShape() = default;
  // Between the `outskirts`, a hill that ends there runs out in a slope. Layers follow the surface gently,
  // and at the borders those of neighbours.
  GroundShape(std::vector<Rect> blocks, std::vector<Rect> holes, const std::vector<Polygon>& hills,
              Vec2 outskirts, std::vector<Vec2> neighbours, bool isLayered);

  PixelGrid Pixels() const;
  const std::vector<Bank>& Banks() const { return banks; }
  const std::vector<Bank>& Strata() const { return strata; }  // what the picture of the soil follows
  const std::vector<Surface>& Surfaces() const { return surfaces; }
  std::vector<Bank> Slopes() const;  // under the open sky, too: a step at a hill's foot buries the rest
  bool Reaches(double x) const { return x >= area.min.x && x <= area.max.x; }
  double StrataTop(double x) const;  // where the uppermost layer begins; it may lie above the surface
  // The upper edge of what craters look onto, from left to right. Where earth is dug out of a stair or a
  // cliff, it is a slope against the sky, not a corner.
  const std::vector<Vec2>& BackWall() const { return backWall; }
  double BackWallAt(double x) const;

 private:
  void HeapUp(const std::vector<Polygon>& hills, Vec2 outskirts);
  void SlopeDown(Vec2 outskirts, std::vector<Bank>& slopes);
  double ArtTop(const Bank& bank) const;
  void LayStrata(bool isLayered);
  void FindSurfaces();
  void RaiseBackWall(bool isGentle);
  void Hollow(PixelGrid& pixels, const Rect& hole) const;

  std::vector<Rect> blocks, holes;
  std::vector<Vec2> neighbours;  // where their layers begin
  Rect area;
  std::vector<Bank> banks, strata;
  std::vector<Surface> surfaces;
  std::vector<Vec2> backWall;
};

}  // namespace quill
