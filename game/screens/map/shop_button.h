// Leads from the map to the shop once it is open, and tells whether there is anything new.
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
