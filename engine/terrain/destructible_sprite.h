// A sprite whose pixels can be cut away and healed while the game runs. Its colliders follow at once.
//
// On an object without a body, or with a static one, it is ground: bodies roll on its smooth skin, queries and
// triggers meet its filled core. With a dynamic or kinematic body (a metal beam) it is solid, weighs what its
// pixels weigh, and comes apart where it is cut through.
#pragma once

#include <memory>
#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/event.h"
#include "engine/object/ref.h"
#include "engine/object/component.h"

namespace quill {

class PixelBody;

class DestructibleSprite : public Component {
 public:
  static void Describe(Type<DestructibleSprite>& type);

  DestructibleSprite();
  ~DestructibleSprite() override;

  bool indestructible = false;
  double massPerSolidPixel = 0.02;  // a sprite has 10 × 10 pixels in a square unit

  // It fell apart: all its pieces, this one first.
  Event<const std::vector<Ref<DestructibleSprite>>&> split;
  // A stamp changed it: the changed rectangle, in its own frame.
  Event<Rect> modified;

  // How many solid pixels it has lost to stamps so far.
  double AccumulatedDamage() const { return accumulatedDamage; }
  bool IsSolidAt(Vec2 world) const;

 private:
  double accumulatedDamage = 0;
};

}  // namespace quill
