// Equal pieces of a structure look a little different, and in the first season moss grows on the topmost
// stones. It goes by their places, so a level always looks the same.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/sprite.h"

namespace quill {

class VariedLook final : public Component {
 public:
  static void Describe(Type<VariedLook>& type);

  std::vector<const Sprite*> sprites;         // drawings of the same piece
  std::vector<const Sprite*> damagedSprites;  // one for each of them
  Ref<SceneObject> moss;

  void OnStart() override;

 private:
  bool IsTopStone() const;
};

}  // namespace quill
