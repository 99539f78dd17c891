// A door in the tower: locked, open or completed, with the keys that were found in its room.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/label.h"

namespace quill {

class Image;
enum class LevelState;

class TowerDoor final : public Component {
 public:
  static void Describe(Type<TowerDoor>& type);

  void Setup(int level, LevelState state);
  void Pop();  // feedback for a tap

 private:
  std::vector<Ref<SceneObject>> closed, open;  // objects that are visible in this state
  Ref<Label> number;
  std::vector<Ref<Image>> keys;
};

}  // namespace quill
