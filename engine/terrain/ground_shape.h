// Computes the shape of the ground from blocks, hills and holes: where it is solid, where its surface is, and
// how its soil layers run.
#pragma once

#include <utility>
#include <vector>

#include "engine/data/polygon.h"
#include "engine/terrain/pixel_grid.h"

namespace quill {

// Earth below a straight stretch of surface, which may slope.
struct GroundSegment {
  Rect area;  // reaches up to the higher end of the surface
  double leftTop = 0, rightTop = 0;
  // Top of the segment's picture. Above the segment if it continues the picture of another segment.
  double pictureTop = 0;

  bool IsLevel() const { return leftTop == rightTop; }
  double TopAt(double x) const {
    return leftTop + (rightTop - leftTop) * (x - area.min.x) / (area.max.x - area.min.x);
  }
  std::pair<double, double> Above(double height) const;  // x range in which the surface is higher than this
};

class GroundShape {
 public:
  // A level stretch of the surface, open to the sky.
  struct Surface {
    double left, right, height;
  };

  GroundShape() = default;
  // `outskirts` is an x range: the highest block whose right edge lies in it gets a slope there, not a cliff.
  // If `isEarth` is set, soil layers follow the surface without getting steep, and join those of the
  // neighbors at the borders.
  GroundShape(std::vector<Rect> blocks, std::vector<Rect> holes, const std::vector<Polygon>& hills,
              Vec2 outskirts, std::vector<Vec2> neighbors, bool isEarth);

  PixelGrid Pixels() const;
  const std::vector<GroundSegment>& Segments() const { return segments; }
  // Segments for drawing the soil. The soil's texture runs parallel to the top of each segment.
  const std::vector<GroundSegment>& SoilSegments() const { return soilSegments; }
  const std::vector<Surface>& Surfaces() const { return surfaces; }
  // The sloping parts of the surface, without those that a step at a hill's foot covers.
  std::vector<GroundSegment> Slopes() const;
  bool Reaches(double x) const { return x >= area.min.x && x <= area.max.x; }
  double SoilTop(double x) const;  // top of the uppermost layer, which may be above the surface
  // The upper edge of the back wall that is visible in craters, from left to right. Below steps and cliffs it
  // slopes. Otherwise digging them away would leave a sharp corner against the sky.
  const std::vector<Vec2>& BackWallTop() const { return backWallTop; }
  double BackWallTopAt(double x) const;

 private:
  void AddHills(const std::vector<Polygon>& hills, Vec2 outskirts);
  void AddOutskirtsSlope(Vec2 outskirts, std::vector<GroundSegment>& slopes);
  double TopOfPicture(const GroundSegment& segment) const;
  void BuildSoilSegments(bool isEarth);
  void FindSurfaces();
  void BuildBackWall(bool isGentle);
  void CutHole(PixelGrid& pixels, const Rect& hole) const;

  std::vector<Rect> blocks, holes;
  std::vector<Vec2> neighbors;  // where the layers of neighboring grounds begin
  Rect area;
  std::vector<GroundSegment> segments, soilSegments;
  std::vector<Surface> surfaces;
  std::vector<Vec2> backWallTop;
};

}  // namespace quill
