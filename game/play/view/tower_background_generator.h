// Furnishes the tower's inside anew each time: columns at some of their places, and things on the wall
// between them, never too close to one another.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/sprite.h"

namespace quill {

class TowerBackgroundGenerator final : public Component {
 public:
  static void Describe(Type<TowerBackgroundGenerator>& type);

  int columnsCount = 0;
  int propsCount = 0;
  std::vector<Vec2> columnPositions;
  std::vector<Vec2> propsPositions;  // two for each column's place
  std::vector<const Sprite*> props;  // four columns, then what hangs on the wall
  Ref<SceneObject> prop;             // copied for each of them

  void OnStart() override;

 private:
  void Place(Vec2 position, int firstSprite, int belowSprite);
};

}  // namespace quill
