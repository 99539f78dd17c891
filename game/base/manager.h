// A service that starts once with the game. A failure is logged, stops nobody else, and leaves it uninited.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class Manager : public Component {
 public:
  void Init();
  bool IsInited() const { return inited; }  // and ready to serve

  Event<> OnInitComplete;

 protected:
  virtual void InitManager() = 0;

 private:
  bool inited = false;
};

}  // namespace quill
