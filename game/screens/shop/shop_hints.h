// When a friend has just been rescued, he points at his part of the shop.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class CanvasGroup;
class ShopCategory;

class ShopHints final : public Component {
 public:
  static void Describe(Type<ShopHints>& type);

  void Begin(const std::vector<Ref<ShopCategory>>& boards);  // if there is anything to point at
  void End();

 private:
  Routine Tell(int friendNumber);

  Ref<CanvasGroup> overlay;
  std::vector<Ref<SceneObject>> friends, speeches;
  Ref<SceneObject> money;  // stands aside
  RoutineHandle telling;
};

}  // namespace quill
