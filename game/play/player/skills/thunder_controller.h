// The thunderstorm skill: lightning strikes enemies, structures and the ground, but never near the postman.
#pragma once

#include <vector>

#include "engine/data/ranged_values.h"
#include "engine/object/component.h"
#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"

namespace quill {

class ThunderController final : public Component {
 public:
  static void Describe(Type<ThunderController>& type);
  void OnCreate() override;
  void OnStart() override;

 private:
  Routine Thunder();
  void HitGround();
  void HitEnemy();
  void HitRandomObject();
  void Bolt(Vec2 target, bool pushes = true) const;  // hits a shield instead if one covers the target
  bool IsFarFromPostman(Vec2 place) const;
  bool WasStruck(SceneObject* owner) const;
  void Stop() { StopRoutines(); }

  int strikesOnGround = 2, strikesOnEnemies = 3, strikesOnObjects = 3;
  Vec2 timeBetweenThunders{0.2, 2};  // seconds, minimum and maximum
  double playerSaveRadius = 12;
  double blastRadius = 4;
  int blastForce = 350;
  double blastLifetime = 0.14;

  std::vector<Ref<SceneObject>> struck;  // enemies and battering rams
  ScopedHold strike;
};

}  // namespace quill
