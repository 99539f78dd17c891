#include "engine/time/routine.h"

#include "engine/data/log.h"
#include "engine/object/component.h"
#include "engine/object/scene_object.h"
#include "engine/time/clock.h"

namespace quill {

// The scheduler's entry for a coroutine; owns a share of it.
class ScheduledTask : public Scheduled {
 public:
  explicit ScheduledTask(Promise* promise) : promise(promise) { ++promise->owners; }
  ~ScheduledTask() override { promise->Release(); }

  bool Advance(Phase phase) override {
    if (promise->stopped || promise->done) return false;
    if (!promise->IsDue(phase)) return true;
    promise->Resume();
    return !promise->done && !promise->stopped;
  }

 private:
  Promise* promise;
};

Promise::~Promise() {
  if (pinnedComponent) pinnedComponent->UnpinMemory();
}

void Promise::PinMemoryOf(Component* component) {
  pinnedComponent = component;
  pinnedComponent->PinMemory();
}

void Promise::Suspend(Wait next) {
  wait = std::move(next);
  waitStartFrame = Time::Frame();
  waitStartRun = Scheduler::RunNumber();
  if (scheduled) return;
  scheduled = true;
  Scheduler::Add(std::make_unique<ScheduledTask>(this));
}

bool Promise::IsDue(Phase phase) const {
  if (waitStartRun == Scheduler::RunNumber()) return false;
  switch (wait.kind) {
    case WaitKind::EndOfFrame:
      return phase == Phase::EndOfFrame;
    case WaitKind::PhysicsStep:
      return phase == Phase::AfterPhysicsStep;
    case WaitKind::Task:
    case WaitKind::None:
      return false;
    default:
      break;
  }
  if (phase != Phase::Frame || waitStartFrame == Time::Frame()) return false;
  switch (wait.kind) {
    case WaitKind::GameTime:
      return Time::Now() >= wait.until;
    case WaitKind::RealTime:
      return Time::RealNow() >= wait.until;
    case WaitKind::Condition:
      return wait.condition();
    default:
      return true;
  }
}

void Promise::Resume() {
  ++owners;  // keeps the coroutine alive while it runs, even if it drops its own Task
  wait = {};
  handle.resume();
  if (done) {
    if (Promise* next = awaitedBy.Get(); next && !next->stopped)
      next->Resume();
    else if (error && owners <= 2)  // no Task is left that would rethrow or log it
      LogError();
  }
  Release();
}

void Promise::Stop() {
  if (done) return;
  stopped = true;  // the coroutine may be running now, so the scheduler releases it later
  if (Promise* inner = awaits.Get()) inner->Stop();
}

void Promise::Release() {
  if (--owners > 0) return;
  if (handle) handle.destroy();
}

void Promise::LogError() const {
  const std::string where = pinnedComponent ? pinnedComponent->Object().name : "A task";
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& failure) {
    Log::Error("{}: {}", where, failure.what());
  }
}

Pause Seconds(double gameSeconds) { return {{WaitKind::GameTime, Time::Now() + gameSeconds}}; }
Pause RealSeconds(double seconds) { return {{WaitKind::RealTime, Time::RealNow() + seconds}}; }
Pause NextFrame() { return {{WaitKind::NextFrame}}; }
Pause EndOfFrame() { return {{WaitKind::EndOfFrame}}; }
Pause PhysicsStep() { return {{WaitKind::PhysicsStep}}; }
Pause UntilHolds(std::function<bool()> condition) { return {{WaitKind::Condition, 0, std::move(condition)}}; }

}  // namespace quill
