// Simulates paths of shots, and controls whether shooting is allowed.
#pragma once

#include <span>

#include "engine/data/vec2.h"
#include "engine/object/ref_counted_flag.h"

namespace quill {

struct ShotPath;

namespace ShootingManager {

// --- Path of a shot

// Simulates the shot with the same steps as the physics, up to the first obstacle. Returns the number of
// points written to `result`.
int DrawTrajectory(std::span<Vec2> result, const ShotPath& shot);
// For the tower: a straight path that bounces off walls like the real bullet.
int DrawRicochetTrajectory(std::span<Vec2> result, const ShotPath& shot);
double HighestPoint(const ShotPath& shot);

// --- Permission. While at least one ScopedHold exists, the player can neither aim nor fire.
[[nodiscard]] ScopedHold DisableShooting();
bool CanShoot();

// --- Lessons: true if the path passes near each target.
bool IsTutorialTargetHit(std::span<const Vec2> path, std::span<const Vec2> targets, double maxDeviation);

}  // namespace ShootingManager

}  // namespace quill
