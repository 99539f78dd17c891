// The gem shop of a level, and all else that is sold for money. It is made when somebody wants it for the
// first time: few levels need one.
#pragma once

#include <functional>

#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace quill {

class ShopOnDemand final : public Component {
 public:
  void OnStart() override;

 private:
  void Bring(std::function<void()> ask);
  Routine Open(std::function<void()> ask);

  Ref<SceneObject> shop;
};

}  // namespace quill
