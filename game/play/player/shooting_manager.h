// Where a shot will go, and who forbids shooting.
#pragma once

#include <span>

#include "engine/data/vec2.h"
#include "engine/object/hold.h"

namespace quill {

struct ShotPath;

namespace ShootingManager {

// --- The path. Walks the steps that physics will take and ends at the first obstacle; tells how many points
// it wrote.
int DrawTrajectory(std::span<Vec2> result, const ShotPath& shot);
// In the tower: straight, and thrown back by whatever will throw the bullet back.
int DrawRicochetTrajectory(std::span<Vec2> result, const ShotPath& shot);
double HighestPoint(const ShotPath& shot);

// --- The gate. While anybody holds it shut, no shot is aimed or fired.
[[nodiscard]] Hold DisableShooting();
bool CanShoot();

// --- Lessons: the path has to pass near all of their points.
bool IsTutorialTargetHit(std::span<const Vec2> path, std::span<const Vec2> targets, double maxDeviation);

}  // namespace ShootingManager

}  // namespace quill
