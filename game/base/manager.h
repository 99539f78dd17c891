// Base class of services that start once, when the game starts. If `InitManager` throws, the error is logged,
// this service stays uninitialized, and the other services still start.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class Manager : public Component {
 public:
  void Init();
  bool IsInited() const { return isInitialized; }  // also false if the start failed

  Event<> OnInitComplete;

 protected:
  virtual void InitManager() = 0;

 private:
  bool isInitialized = false;
};

}  // namespace quill
