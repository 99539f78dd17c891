// Furnishes the inside of the tower at random: columns at some of the `columnPositions`, and decorations on
// the wall between the columns. Decorations never hang side by side.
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
  std::vector<Vec2> propsPositions;  // two places for decorations at each column position
  std::vector<const Sprite*> props;  // four columns, then the wall decorations
  Ref<SceneObject> prop;             // template for each column and decoration

  void OnStart() override;

 private:
  void Place(Vec2 position, int firstSprite, int belowSprite);
};

}  // namespace quill
