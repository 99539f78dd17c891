// Base of shields: blocks hits from outside for everything inside, and lets shots from inside out.
#pragma once

#include <algorithm>

#include "engine/data/vec2.h"
#include "game/base/registered.h"

namespace quill {

class SceneObject;

class Shelter : public Registered<Shelter> {
 public:
  // How far a ray gets before it enters a shelter, at most `length`. Shelters that contain `from` don't
  // count.
  static double FreeDistance(Vec2 from, Vec2 direction, double length) {
    constexpr double step = 0.5;
    double reach = 0;
    while (reach < length && !Protects(from + direction * reach, from)) reach += step;
    return std::min(reach, length);
  }

  // True if a shelter contains `place` but not `from`, and so protects `place`.
  static bool Protects(Vec2 place, Vec2 from) {
    return std::ranges::any_of(
        all, [&](const Shelter* each) { return each->Covers(place) && !each->Covers(from); });
  }

  // True if any shelter contains `place`. Use this for damage such as gas, which a shelter stops even if the
  // source is inside the same shelter.
  static bool IsSheltered(Vec2 place) {
    return std::ranges::any_of(all, [&](const Shelter* each) { return each->Covers(place); });
  }

  // Shows the impact on the shelter that stopped something at `place`.
  static void ShowImpact(Vec2 place) {
    for (Shelter* each : all)
      if (each->Covers(place)) each->HitAt(place);
  }

  // Lets a shot leave the shelters in which it was fired.
  static void LetShotLeave(const SceneObject& shot, Vec2 from) {
    for (Shelter* each : all)
      if (each->Covers(from)) each->LetShotPass(shot);
  }

  virtual bool Covers(Vec2 place) const = 0;
  virtual void HitAt(Vec2) {}  // shows the impact
  virtual void LetShotPass(const SceneObject&) {}

 protected:
  ~Shelter() = default;
};

}  // namespace quill
