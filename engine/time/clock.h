// The game's clocks. Game time stops while a ScopedHold from Stop() exists; real time always runs.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/object/ref_counted_flag.h"

namespace quill::Time {

inline constexpr double physicsStep = 0.02;
inline constexpr double maxFrameTime = 0.1;  // seconds; game time advances by at most this much in a frame

double Delta();  // game time of this frame; during a physics step, physicsStep
double RealDelta();
double Now();  // game time since the start; during a physics step, the time of that step
double RealNow();
double ClampedRealNow();  // real time, at most maxFrameTime a frame; for the player's reaction times
std::int64_t Frame();
double StepFraction();  // progress from the last physics step to the next, 0 to 1, for interpolation

[[nodiscard]] ScopedHold Stop();  // stops game time while the ScopedHold exists
bool IsStopped();
// While the ScopedHold exists, physics runs at most one step a frame and skips the others. Unsupported
// objects then fall no farther on a slow phone than on a fast one.
[[nodiscard]] ScopedHold LimitPhysicsSteps();

// Local time in ticks of 100 nanoseconds since the year 1.
std::int64_t LocalTicks();
std::int64_t UtcOffset();  // ticks by which local time is ahead of UTC; 0 after SetLocalTicks()
// Replaces the device's clock, which the player can change, with network time. nullopt switches back.
void Synchronize(std::optional<std::int64_t> utcTicks);
inline constexpr std::int64_t ticksPerSecond = 10'000'000;

// For the frame loop, the driver and tests.
void BeginFrame(double realSeconds);
bool BeginPhysicsStep();  // false if no further step is due
void EndPhysicsSteps();
void SetLocalTicks(std::int64_t ticks);  // local time then advances with real time
bool IsClockOverridden();
void Reset();

}  // namespace quill::Time
