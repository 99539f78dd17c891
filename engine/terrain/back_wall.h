// The earth that is visible behind craters and holes. It has no colliders.
#pragma once

#include "engine/terrain/ground_shape.h"
#include "engine/terrain/outlines.h"

namespace quill {

class BackWall {
 public:
  BackWall() = default;
  BackWall(SceneObject& ground, const GroundShape& shape, const Sprite* picture, bool isConcrete);

  const Sprite* floor = nullptr;  // drawn along the bottom of holes, or null

  // Draws the wall only where it can be seen: in the holes, and where pixels were cut away.
  void Show(const GroundShape& shape, const std::vector<Rect>& holes, const PixelGrid& pixels) const;

 private:
  void AddFloor(const Rect& room, const PixelGrid& pixels, std::vector<MeshPart>& parts) const;

  Ref<MeshRenderer> mesh;
  const Sprite* picture = nullptr;
  bool isConcrete = false;
};

}  // namespace quill
