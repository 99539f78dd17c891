#include "engine/object/component.h"

#include "engine/data/log.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"

namespace quill {

class Component::DelayedCall : public Scheduled {
 public:
  DelayedCall(Component* component, MethodKey key, std::function<void()> call, double due)
      : component(component), key(key), call(std::move(call)), due(due) {}

  bool Advance(Phase phase) override {
    if (!component || canceled) return false;
    if (phase != Phase::Frame || Time::Now() < due) return true;
    MarkDestroyed();  // first, so that IsInvokePending() is already false inside the call
    SceneObject::CatchErrors(*component, call);
    return false;
  }

  const Ref<Component> component;
  const MethodKey key;
  bool canceled = false;

 private:
  const std::function<void()> call;
  const double due;
};

void Component::SetEnabled(bool on) {
  enabled = on;
  if (created && object->ActiveInHierarchy() && activeAndEnabled != on)
    World::UpdateActiveAndEnabled(*this, on);
}

void Component::Destroy(double delaySeconds) { World::DestroyLater(*this, delaySeconds); }

void Component::AddDelayedCall(MethodKey key, std::function<void()> call, double seconds) {
  auto delayed = std::make_unique<DelayedCall>(this, key, std::move(call), Time::Now() + seconds);
  std::erase_if(calls, [](const Ref<DelayedCall>& each) { return !each; });
  calls.push_back(delayed.get());
  Scheduler::Add(std::move(delayed));
}

void Component::CancelDelayedCalls(MethodKey key) {
  for (const Ref<DelayedCall>& each : calls)
    if (each && each->key == key) each->canceled = true;
}

void Component::CancelInvokes() {
  for (const Ref<DelayedCall>& each : calls)
    if (each) each->canceled = true;
}

bool Component::HasDelayedCall(MethodKey key) const {
  return std::ranges::any_of(
      calls, [&](const Ref<DelayedCall>& each) { return each && each->key == key && !each->canceled; });
}

RoutineHandle Component::AdoptRoutine(Routine routine) {
  const RoutineHandle handle(routine.RunningPromise());
  if (!handle.Running()) return handle;
  std::erase_if(routines, [](const RoutineHandle& each) { return !each.Running(); });
  routines.push_back(handle);
  if (enabled && object->ActiveInHierarchy()) return handle;
  Log::Warning("{}: {} is switched off, which ends its routine at its first wait", object->name, type->name);
  StopRoutines();
  return handle;
}

void Component::StopRoutines() {
  for (RoutineHandle& each : routines) each.Stop();
  routines.clear();
}

}  // namespace quill
