#include "game/core/managers_holder_singleton.h"

#include "engine/object/world.h"
#include "game/core/manager.h"

namespace quill {

COMPONENT(ManagersHolderSingleton);

namespace {

Ref<ManagersHolderSingleton> instance;

}  // namespace

bool ManagersHolderSingleton::IsLoadComplete() { return instance && instance->isLoadComplete; }

void ManagersHolderSingleton::OnCreate() {
  if (instance) {
    Object().Destroy();
    return;
  }
  instance = this;
  World::KeepAcrossScenes(Object());
  for (Manager* each : Object().GetAllInChildren<Manager>()) managers.push_back(each);
}

void ManagersHolderSingleton::OnPhysicsStep() {
  if (isLoadComplete || instance != this) return;
  if (Manager* next = NextToStart()) next->Init();
  isLoadComplete = !NextToStart();
}

Manager* ManagersHolderSingleton::NextToStart() const {
  for (const Ref<Manager>& each : managers)
    if (each && !each->IsInited()) return each.Get();
  return nullptr;
}

}  // namespace quill
