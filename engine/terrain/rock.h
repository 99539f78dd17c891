// Indestructible ground: an outline of points with tangents, filled with rock and drawn with an edge.
//
//   "Rock": { "art": "ground/meadow", "outline": [{ "at": [-68, -36] }, { "at": [68, -36] }, …] }
//
// For a rectangle, write "block": [left, bottom, right, top] instead. The object's MeshRenderer draws the
// rock as a boulder with rounded corners or, if the art folder has pictures of corners, as masonry.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/terrain/outlines.h"

namespace quill {

struct RockPoint {
  static void Describe(Type<RockPoint>& type);

  Vec2 at;
  // Relative to `at`, towards the previous point and the next one. Zero for a straight line.
  Vec2 leftTangent;
  Vec2 rightTangent;
  bool isSharp = false;  // a plain corner: not rounded, and without a corner picture
};

class Rock final : public Component {
 public:
  static void Describe(Type<Rock>& type);

  SheetName art;
  std::vector<RockPoint> outline;  // in either winding order
  Rect block;                      // used instead of an outline
  double colliderOffset = 0;       // how far the collider extends beyond the outline
  double fillDensity = 48;         // pixels per unit; a lower value enlarges the rock's pattern

  // Call this after a change. It updates picture and collider at once, and throws if the rock is too large.
  void Rebuild();
  std::vector<Polygon> AreaInsideInk() const;  // convex pieces of the area inside the ink outline
  void OnCreate() override;

 private:
  Polygon Flattened() const;  // counter-clockwise, with curves as short lines
  Polygon Drawn() const;      // like Flattened(), but with rounded corners for boulders
  bool HasCornerPictures() const;
  Polygon PositionsOfSharpCorners() const;
  MeshPart Fill(const Polygon& polygon) const;
  double SizeOfRepeatedPicture() const;
  void AddEdges(const Polygon& polygon, std::vector<MeshPart>& parts) const;
  MeshPart CornerMesh(const Polygon& polygon, std::size_t corner) const;
  void AddBoulderDetails(const Polygon& polygon, std::vector<MeshPart>& parts) const;
  void AddCracks(const Polygon& polygon, std::vector<MeshPart>& parts) const;
  const Sprite* Art(const char* name) const;
};

}  // namespace quill
