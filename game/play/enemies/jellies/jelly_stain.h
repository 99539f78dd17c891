// A splash of jelly that stays on a rock. It is clipped to the rock's shape.
#pragma once

#include <vector>

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Collider;
class Rock;
class SpriteMask;
struct Sprite;

NAMED_ENUM(JellyType, Green, Red, Blue)

class JellyStain final : public Component {
 public:
  static void Describe(Type<JellyStain>& type);

  // Adds a stain to the side that faces the burst. Does nothing if `touched` isn't rock.
  static void Leave(JellyType type, const Collider& touched, Vec2 burst, double scale);

 private:
  void Setup(JellyType type, const Rock& rock, double scale);

  std::vector<const Sprite*> greenStains, redStains, blueStains;
  Ref<SceneObject> splashes;
  Ref<SpriteMask> mask;  // the rock's shape
};

}  // namespace quill
