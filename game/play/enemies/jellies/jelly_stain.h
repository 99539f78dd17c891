// A splash of jelly that stays on a rock, and ends where the rock does.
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

  // On the side that faces where the jelly burst. Only rock keeps it.
  static void Leave(JellyType type, const Collider& touched, Vec2 burst, double scale);

 private:
  void Setup(JellyType type, const Rock& rock, double scale);

  std::vector<const Sprite*> greenStains, redStains, blueStains;
  Ref<SceneObject> splashes;
  Ref<SpriteMask> mask;  // the rock's shape
};

}  // namespace quill
