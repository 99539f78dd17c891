// A splash of jelly that stays on a rock, and ends where the rock does.
#pragma once

#include <vector>

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Collider;
struct Sprite;

NAMED_ENUM(JellyType, Green, Red, Blue)

class JellyStain final : public Component {
 public:
  static void Describe(Type<JellyStain>& type);

  // On the side of the rock that faces where the jelly burst.
  static void Leave(JellyType type, const Collider& rock, Vec2 burst, double scale);

 private:
  void Setup(JellyType type, Vec2 outwards, double scale);

  std::vector<const Sprite*> greenStains, redStains, blueStains;
};

}  // namespace quill
