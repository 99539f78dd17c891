// The inside of the earth, onto which craters look. It is only drawn.
#pragma once

#include "engine/terrain/ground_shape.h"
#include "engine/terrain/outlines.h"

namespace quill {

class BackWall {
 public:
  BackWall() = default;
  BackWall(SceneObject& ground, const GroundShape& shape, const Sprite* picture, bool isConcrete);

  const Sprite* floor = nullptr;  // a strip along the bottom of holes; nothing: they have none

  // Where it can be seen: through those holes, and wherever pixels are gone.
  void Show(const GroundShape& shape, const std::vector<Rect>& holes, const PixelGrid& pixels) const;

 private:
  void LayFloor(const Rect& room, const PixelGrid& pixels, std::vector<MeshPart>& parts) const;

  Ref<MeshRenderer> mesh;
  const Sprite* picture = nullptr;
  bool isConcrete = false;
};

}  // namespace quill
