#include "engine/time/delays.h"

namespace quill::Delays {

namespace {

Routine AfterSeconds(double seconds, std::function<void()> action, bool ignoreTimeScale) {
  if (ignoreTimeScale)
    co_await RealSeconds(seconds);
  else
    co_await Seconds(seconds);
  if (action) action();
}

Routine AfterFrames(int frames, std::function<void()> action) {
  for (int i = 0; i < std::max(frames, 1); ++i) co_await EndOfFrame();
  if (action) action();
}

}  // namespace

RoutineHandle Invoke(Component& host, double seconds, std::function<void()> action, bool ignoreTimeScale) {
  return host.Start(AfterSeconds(seconds, std::move(action), ignoreTimeScale));
}
RoutineHandle InvokeAfterFrames(Component& host, int frames, std::function<void()> action) {
  return host.Start(AfterFrames(frames, std::move(action)));
}

}  // namespace quill::Delays
