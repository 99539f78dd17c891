// A service that starts once with the game. A failure is logged and never stops the start.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class Manager : public Component {
 public:
  void Init();
  bool IsInited() const { return inited; }

  Event<> OnInitComplete;

 protected:
  virtual void InitManager() = 0;
  void CompleteInit();

 private:
  bool inited = false;
};

}  // namespace quill
