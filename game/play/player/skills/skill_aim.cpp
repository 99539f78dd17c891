#include "game/play/player/skills/skill_aim.h"

#include <algorithm>
#include <array>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/terrain/ground.h"
#include "game/play/hits/alert.h"
#include "game/play/level/level_events.h"
#include "game/play/player/shooting_manager.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/player/trajectory_display.h"
#include "game/play/shots/projectile.h"

namespace quill {

void SkillAim::Describe(Type<SkillAim>& type) {
  type.AddFields<&SkillAim::aimPoint, &SkillAim::dropCount, &SkillAim::dropDistance, &SkillAim::velocity,
                 &SkillAim::gravityScale, &SkillAim::radius, &SkillAim::stopsAtWater, &SkillAim::layer,
                 &SkillAim::lead>();
}

void SkillAim::OnCreate() {
  noShooting = ShootingManager::DisableShooting();
  strike = SkillActivator::strikes.Acquire();
  for (int i = 0; i < dropCount; ++i)
    drops.push_back({.mark = Assets::Instantiate(aimPoint, {.parent = &Object()})});
}

void SkillAim::AimAt(Vec2 pixel) {
  finger = pixel;
  if (!hasReleased) PlaceMarkers();
}

// Updates the marks even if the finger rests: the camera, enemies and shields may have moved.
void SkillAim::OnLateFrame() {
  if (!hasReleased && finger) PlaceMarkers();
}

void SkillAim::PlaceMarkers() {
  constexpr double above = 5;  // units between the view's upper edge and the start of a drop
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const double aimed = camera->ToWorld(*finger).x;
  const bool passesLava = layer == Layer::penetratingProjectile;  // only the nuke does
  const auto isInLava = [](Vec2 at) {
    return std::ranges::any_of(Ground::pools, [at](const Rect* each) {
      return at.x > each->min.x && at.x < each->max.x && at.y < each->max.y;
    });
  };
  const auto hasSunk = [&](Vec2 at) {
    return (stopsAtWater && at.y < Ground::WaterLevelAt(at.x)) || (!passesLava && isInLava(at));
  };
  std::array<Vec2, 160> path;
  for (std::size_t i = 0; i < drops.size(); ++i) {
    Drop& drop = drops[i];
    drop.from = {aimed - lead + static_cast<double>(i) * dropDistance, camera->View().max.y + above};
    int steps = ShootingManager::DrawTrajectory(path, {.start = drop.from,
                                                       .velocity = velocity,
                                                       .gravityScale = gravityScale,
                                                       .radius = radius,
                                                       .layer = layer,
                                                       .isHeavy = true});
    while (steps > 1 && hasSunk(path[steps - 1])) --steps;
    drop.to = path[steps - 1];
    if (drop.mark) drop.mark->SetPosition(drop.to);
  }
}

void SkillAim::LaunchShots() {
  if (std::exchange(hasReleased, true)) return;
  for (const Drop& each : drops)
    if (each.mark) each.mark->SetActive(false);
  noShooting.Release();
  LevelEvents::stagePassed.Add(this, [this] { isStageOver = true; });
  Launch();
}

// Does nothing once the stage is over: the postman walks on, and the shot might land on him.
bool SkillAim::Throw(const TemplateName& shot, Vec2 from) const {
  if (isStageOver) return false;
  SceneObject* made =
      Assets::Instantiate(shot, {.position = from, .angle = velocity.Angle(), .active = true});
  if (made) made->Get<Projectile>()->Shoot(velocity.Normalized(), velocity.Length());
  return made;
}

// Wakes the enemies even if the strike missed, but not those of the next stage.
void SkillAim::EndSkill() {
  if (!isStageOver) AlertEnemies();
  Object().Destroy();
}

}  // namespace quill
