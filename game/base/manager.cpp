#include "game/base/manager.h"

namespace quill {

void Manager::Init() {
  if (inited) return;
  try {
    InitManager();
  } catch (const std::exception& error) {
    Log::Error("{} failed to load, Reason: {}", Object().name, error.what());
    return;
  }
  inited = true;
  OnInitComplete.Raise();
}

}  // namespace quill
