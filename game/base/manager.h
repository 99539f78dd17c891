// Base of the services that start once, with the game. If `InitManager` throws, the error is logged, the
// service stays uninitialized, and the others start all the same.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class Manager : public Component {
 public:
  void Init();
  bool IsInited() const { return inited; }  // also false if the start failed

  Event<> OnInitComplete;

 protected:
  virtual void InitManager() = 0;

 private:
  bool inited = false;
};

}  // namespace quill
