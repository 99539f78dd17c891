// The map's button that opens the shop. It appears once the shop is unlocked. A badge shows that the shop has
// new items.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class ShopButton final : public Component {
 public:
  static void Describe(Type<ShopButton>& type);
  void OnStart() override;

 private:
  Ref<SceneObject> badge;
};

}  // namespace quill
