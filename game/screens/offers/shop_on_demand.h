// The gem shop of a level. It is made when somebody wants it for the first time: few levels need one.
#pragma once

#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace quill {

class ShopOnDemand final : public Component {
 public:
  void OnStart() override;

 private:
  Routine Open(bool isGold);

  Ref<SceneObject> shop;
};

}  // namespace quill
