// Comes to life with its level: Init runs once, when the level runs and this is switched on. Whatever stands
// in a later stage waits for it.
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
