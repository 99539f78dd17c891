#include "game/base/managers_holder_singleton.h"

#include "engine/object/world.h"
#include "game/base/manager.h"

namespace quill {

COMPONENT(ManagersHolderSingleton);

bool ManagersHolderSingleton::IsLoadComplete() { return Instance() && Instance()->waiting.empty(); }

void ManagersHolderSingleton::OnCreate() {
  World::KeepAcrossScenes(Object());
  for (Manager* each : Object().GetAllInChildren<Manager>()) waiting.push_back(each);
}

void ManagersHolderSingleton::OnPhysicsStep() {
  if (waiting.empty()) return;
  if (Manager* next = waiting.front().Get()) next->Init();
  waiting.erase(waiting.begin());
  std::erase(waiting, nullptr);  // skip services that were destroyed before their start
}

}  // namespace quill
