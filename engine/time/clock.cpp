#include "engine/time/clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <optional>

namespace quill::Time {

namespace {

constexpr std::int64_t ticksAt1970 = 621'355'968'000'000'000;

struct Clocks {
  double delta = 0, realDelta = 0;
  double now = 0, realNow = 0, clampedRealNow = 0;
  double physicsNow = 0;  // game time up to which physics has run
  bool inPhysicsStep = false;
  std::int64_t frame = 0;
  RefCountedFlag stopped, limitsPhysicsSteps;
  std::optional<std::int64_t> setLocalTicks;  // local time at real time 0, if set by SetLocalTicks()
  std::optional<std::int64_t> networkTicks;   // UTC at real time 0, if set by Synchronize()
};

Clocks clocks;

std::int64_t RealTicks() { return static_cast<std::int64_t>(clocks.realNow * ticksPerSecond); }

}  // namespace

double Delta() { return clocks.inPhysicsStep ? physicsStep : clocks.delta; }
double RealDelta() { return clocks.realDelta; }
double Now() { return clocks.inPhysicsStep ? clocks.physicsNow : clocks.now; }
double RealNow() { return clocks.realNow; }
double ClampedRealNow() { return clocks.clampedRealNow; }
double StepFraction() { return std::clamp((clocks.now - clocks.physicsNow) / physicsStep, 0.0, 1.0); }
std::int64_t Frame() { return clocks.frame; }
ScopedHold Stop() { return clocks.stopped.Acquire(); }
bool IsStopped() { return static_cast<bool>(clocks.stopped); }
ScopedHold LimitPhysicsSteps() { return clocks.limitsPhysicsSteps.Acquire(); }

std::int64_t UtcOffset() {
  if (clocks.setLocalTicks) return 0;
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  return local.tm_gmtoff * ticksPerSecond;
}

std::int64_t LocalTicks() {
  if (clocks.networkTicks) return *clocks.networkTicks + RealTicks() + UtcOffset();
  if (clocks.setLocalTicks) return *clocks.setLocalTicks + RealTicks();
  using namespace std::chrono;
  using Ticks = duration<std::int64_t, std::ratio<1, ticksPerSecond>>;
  return ticksAt1970 + duration_cast<Ticks>(system_clock::now().time_since_epoch()).count() + UtcOffset();
}

void BeginFrame(double realSeconds) {
  ++clocks.frame;
  clocks.realDelta = realSeconds;
  clocks.realNow += realSeconds;
  clocks.clampedRealNow += std::min(realSeconds, maxFrameTime);
  clocks.delta = IsStopped() ? 0 : std::min(realSeconds, maxFrameTime);
  clocks.now += clocks.delta;
}

bool BeginPhysicsStep() {
  // Tolerance for rounding errors, which would sometimes delay a step by a frame.
  constexpr double margin = 1e-9;
  if (IsStopped() || clocks.physicsNow + physicsStep > clocks.now + margin) return false;
  const bool isLate = clocks.physicsNow + 2 * physicsStep <= clocks.now + margin;
  if (isLate && clocks.limitsPhysicsSteps) clocks.physicsNow = clocks.now - physicsStep;
  clocks.physicsNow += physicsStep;
  clocks.inPhysicsStep = true;
  return true;
}

void EndPhysicsSteps() { clocks.inPhysicsStep = false; }

void Synchronize(std::optional<std::int64_t> utcTicks) {
  clocks.networkTicks = utcTicks;
  if (utcTicks) *clocks.networkTicks -= RealTicks();
}

void SetLocalTicks(std::int64_t ticks) { clocks.setLocalTicks = ticks - RealTicks(); }

bool IsClockOverridden() { return clocks.setLocalTicks.has_value(); }

void Reset() { clocks = {}; }

}  // namespace quill::Time
