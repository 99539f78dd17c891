// Creates the gem shop and the other offers in a level when they are requested for the first time, since few
// levels need them.
#pragma once

#include <functional>

#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace quill {

class ShopOnDemand final : public Component {
 public:
  void OnStart() override;

 private:
  void CreateShop(std::function<void()> onCreated);
  Routine Open(std::function<void()> onCreated);

  Ref<SceneObject> shop;
};

}  // namespace quill
