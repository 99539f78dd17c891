#include "engine/time/delays.h"

#include "engine/assets/scenes.h"
#include "engine/time/clock.h"

namespace quill::Delays {

namespace {

Routine AfterSeconds(double seconds, std::function<void()> action, bool ignoreTimeScale) {
  if (ignoreTimeScale)
    co_await RealSeconds(seconds);
  else
    co_await Seconds(seconds);
  if (action) action();
}

Routine AfterUnpausedFrame(std::function<void()> action) {
  bool stoodStill = false;
  do {
    stoodStill = Time::IsStopped();
    co_await EndOfFrame();
  } while (stoodStill);
  if (action) action();
}

Routine AfterFrames(int frames, std::function<void()> action) {
  for (int i = 0; i < std::max(frames, 1); ++i) co_await EndOfFrame();
  if (action) action();
}

Routine AfterLeavingScene(std::string scene, std::function<void()> action) {
  while (Scenes::Current() == scene) co_await Seconds(1);
  if (action) action();
}

}  // namespace

RoutineHandle Invoke(Component& host, double seconds, std::function<void()> action, bool ignoreTimeScale) {
  return host.Start(AfterSeconds(seconds, std::move(action), ignoreTimeScale));
}
RoutineHandle InvokeNextFrame(Component& host, std::function<void()> action) {
  return host.Start(AfterUnpausedFrame(std::move(action)));
}
RoutineHandle InvokeAfterFrames(Component& host, int frames, std::function<void()> action) {
  return host.Start(AfterFrames(frames, std::move(action)));
}
RoutineHandle InvokeNextScene(Component& host, std::function<void()> action) {
  return host.Start(AfterLeavingScene(Scenes::Current(), std::move(action)));
}

}  // namespace quill::Delays
