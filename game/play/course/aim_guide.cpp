#include "game/play/course/aim_guide.h"

#include <algorithm>
#include <array>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "game/play/course/level_loader.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/shooting_manager.h"
#include "game/play/player/trajectory_display.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(AimGuide);

namespace {
constexpr Vec2 muzzle{-28.5, -6};  // the weapon's muzzle while the postman aims in a first stage
constexpr int dots = 14, samplesPerDot = 5;
}  // namespace

void AimGuide::GoodShot::Describe(Type<GoodShot>& type) {
  type.AddFields<&GoodShot::weapon, &GoodShot::angle>();
}

void AimGuide::Describe(Type<AimGuide>& type) { type.AddFields<&AimGuide::roads, &AimGuide::dot>(); }

const AimGuide::GoodShot* AimGuide::FindGoodShot() const {
  const Weapon* weapon = PlayedLevel::Current().WeaponOnTrial();
  const auto road = std::ranges::find_if(
      roads, [&](const GoodShot& each) { return weapon && weapon->weaponType == each.weapon; });
  return road == roads.end() ? nullptr : &*road;
}

bool AimGuide::IsTeaching() { return Instance() && Instance()->FindGoodShot(); }

void AimGuide::OnStart() {
  LevelEvents::shotFired.Add(this, [this](Weapon*, Projectile*) {
    if (TrajectoryDisplay* display = PlayerDynamicHolder::Instance()->trajectory.Get())
      display->EndTeaching();
    Object().Destroy();
  });
  if (FindGoodShot()) LevelProgression::OnceInitialized(*this, &AimGuide::Draw);
}

void AimGuide::Draw() {
  const Weapon& weapon = *PlayedLevel::Current().WeaponOnTrial();
  const double force = weapon.forceMultiplyer * LevelLoader::Instance()->defaultAimData.Max + weapon.force;
  const ShotPath path{muzzle, FromAngle(FindGoodShot()->angle) * force, weapon.gravityScale,
                      weapon.projectileRadius};
  std::array<Vec2, dots * samplesPerDot> samples;
  const int count = ShootingManager::DrawTrajectory(samples, path);
  for (int sample = samplesPerDot; sample < count; sample += samplesPerDot)
    Assets::Instantiate(dot, {.parent = &Object()})->SetPosition(samples[sample]);
  if (TrajectoryDisplay* display = PlayerDynamicHolder::Instance()->trajectory.Get())
    display->RequireAimThrough({samples[count / 3], samples[2 * count / 3]});
}

}  // namespace quill
