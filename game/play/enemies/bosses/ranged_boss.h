// Base class of bosses that shoot. Misses land in one of the `missAreas`.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "game/play/enemies/bosses/boss_base.h"

namespace quill {

class RangedBoss : public BossBase {
 public:
  static void Describe(Type<RangedBoss>& type);

 protected:
  void Shoot();  // called by the clips of most bosses
  // The steps of `Shoot`, for bosses whose gun must first turn toward the target.
  Vec2 Target();
  Vec2 CalculateVelocity(Vec2 to) const;
  SceneObject* Launch(Vec2 velocity);

  double RandomShotCooldown() const;
  int RandomShotsCount() const;

  TemplateName projectile;
  Ref<SceneObject> muzzle;

 private:
  bool DoHitTarget();

  double shootCooldownMin = 2, shootCooldownMax = 4;         // seconds
  int shotsCountMin = 3, shotsCountMax = 4;                  // shots in a row
  std::vector<int> hitProbabilities{0, 10, 20, 30, 40, 50};  // percent for each shot; repeats from the start
  std::vector<Ref<SceneObject>> missAreas;                   // the size of each area is its object's scale
  double preferredShotMagnitude = 35;                        // units per second, if that can reach the target
  double fallbackShotFlyDuration = 2.2;  // seconds in the air if the preferred speed is too low
  SoundName shootSound;

  std::size_t shots = 0;
};

}  // namespace quill
