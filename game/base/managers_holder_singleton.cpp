#include "game/base/managers_holder_singleton.h"

#include "game/base/manager.h"

namespace quill {

COMPONENT(ManagersHolderSingleton);

bool ManagersHolderSingleton::IsLoadComplete() { return Instance() && Instance()->isLoadComplete; }

void ManagersHolderSingleton::OnCreate() {
  Singleton::OnCreate();
  if (Instance() != this) return;
  World::KeepAcrossScenes(Object());
  for (Manager* each : Object().GetAllInChildren<Manager>()) managers.push_back(each);
}

void ManagersHolderSingleton::OnPhysicsStep() {
  if (isLoadComplete || Instance() != this) return;
  if (Manager* next = NextToStart()) next->Init();
  isLoadComplete = !NextToStart();
}

Manager* ManagersHolderSingleton::NextToStart() const {
  for (const Ref<Manager>& each : managers)
    if (each && !each->IsInited()) return each.Get();
  return nullptr;
}

}  // namespace quill
