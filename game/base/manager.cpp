#include "game/base/manager.h"

namespace quill {

void Manager::Init() {
  try {
    InitManager();
  } catch (const std::exception& error) {
    Log::Error("{} failed to load, Reason: {}", Object().name, error.what());
  }
  CompleteInit();
}

void Manager::CompleteInit() {
  inited = true;
  OnInitComplete.Raise();
}

}  // namespace quill
