// The game's clocks. Game time stands still while anybody stops it; real time never does.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/object/hold.h"

namespace quill::Time {

inline constexpr double physicsStep = 0.02;
inline constexpr double longestFrame = 0.1;  // a frame counts for at most this much game time

double Delta();  // game time of this frame; inside a physics step, the step's length
double RealDelta();
double Now();  // game time since the start, physics steps included
double RealNow();
double SeenNow();  // real time, without what a slow phone's picture stood still beyond longestFrame
std::int64_t Frame();
double StepPart();  // how far the time since the last physics step has run towards the next one, 0 to 1

[[nodiscard]] Hold Stop();  // game time, for as long as this is held
bool IsStopped();
// While this is held, physics takes at most one step a frame: what nothing holds up yet falls no further on a
// slow phone than on a quick one.
[[nodiscard]] Hold StepGently();

// Ticks of 100 nanoseconds since the year 1, in the device's local time.
std::int64_t LocalTicks();
std::int64_t LocalOffset();  // ticks by which local time is ahead of UTC; 0 while a test has set the clock
// The network's time takes the place of the device's, which anybody can set; nothing: the device's counts
// again.
void Synchronize(std::optional<std::int64_t> utcTicks);
inline constexpr std::int64_t ticksPerSecond = 10'000'000;

// For the frame loop, the driver and tests.
void BeginFrame(double realSeconds);
bool BeginPhysicsStep();  // false when no further step is due
void EndPhysicsSteps();
void SetLocalTicks(std::int64_t ticks);  // from now on local time follows real time from here
bool IsSetByHand();
void Reset();

}  // namespace quill::Time
