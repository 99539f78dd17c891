// Base for components that begin with the level. `Init` runs once, as soon as the level is initialized and
// the object is active: objects of later stages wait for their stage.
#pragma once

#include "engine/object/component.h"

namespace quill {

class StartsWithLevel : public Component {
 public:
  void OnEnable() override;

 protected:
  virtual void Init() = 0;
  bool IsInited = false;

 private:
  void Activate();
};

}  // namespace quill
