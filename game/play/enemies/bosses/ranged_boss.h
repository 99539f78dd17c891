// A boss that shoots at the player. His table of chances begins anew after its last entry; what misses comes
// down in one of his miss areas.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "game/play/enemies/bosses/boss_base.h"

namespace quill {

class RangedBoss : public BossBase {
 public:
  static void Describe(Type<RangedBoss>& type);

 protected:
  void Shoot();  // called by the clips of most
  // Or in two steps, for guns that turn towards the shot.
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
  int shotsCountMin = 3, shotsCountMax = 4;                  // in a row
  std::vector<int> hitProbabilities{0, 10, 20, 30, 40, 50};  // in percent, shot by shot
  std::vector<Ref<SceneObject>> missAreas;                   // as large as their scales
  double preferredShotMagnitude = 35;                        // units a second
  double fallbackShotFlyDuration = 2.2;                      // seconds, where that speed doesn't reach him
  SoundName shootSound;

  std::size_t shots = 0;
};

}  // namespace quill
