// Lets a character who has just been rescued present their own part of the shop.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class CanvasGroup;
class ShopCategory;

class ShopHints final : public Component {
 public:
  static void Describe(Type<ShopHints>& type);

  // A character who has just joined the shop presents their category. Does nothing if there is none.
  void PresentNewCategory(const std::vector<Ref<ShopCategory>>& categories);
  void End();

 private:
  Routine Tell(int friendNumber);

  Ref<CanvasGroup> overlay;
  std::vector<Ref<SceneObject>> friends, speeches;
  Ref<SceneObject> money;  // the currency bar, hidden while the character speaks
  RoutineHandle telling;
  Ref<ShopCategory> presented;  // null while nobody presents a category
};

}  // namespace quill
