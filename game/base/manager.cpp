#include "game/base/manager.h"

namespace quill {

void Manager::Init() {
  if (isInitialized) return;
  try {
    InitManager();
  } catch (const std::exception& error) {
    Log::Error("{} failed to load, Reason: {}", Object().name, error.what());
    return;
  }
  isInitialized = true;
  OnInitComplete.Raise();
}

}  // namespace quill
