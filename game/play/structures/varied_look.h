// Varies the sprites of identical pieces of a structure, and adds moss to the topmost stones in season 1.
// Depends on the position only, so that a level always looks the same.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/sprite.h"

namespace quill {

class VariedLook final : public Component {
 public:
  static void Describe(Type<VariedLook>& type);

  std::vector<const Sprite*> sprites;         // alternatives for the same piece
  std::vector<const Sprite*> damagedSprites;  // in the same order as `sprites`
  Ref<SceneObject> moss;

  void OnStart() override;

 private:
  bool IsTopStone() const;
};

}  // namespace quill
