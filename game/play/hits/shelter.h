// Keeps hits from outside away from what is inside: an enemy's shield.
#pragma once

#include <algorithm>

#include "engine/data/vec2.h"
#include "game/base/listed.h"

namespace quill {

class SceneObject;

class Shelter : public Listed<Shelter> {
 public:
  // How far a ray gets before it meets one.
  static double Reach(Vec2 from, Vec2 way, double length) {
    constexpr double step = 0.5;
    double reach = 0;
    while (reach < length && !Parts(from + way * reach, from)) reach += step;
    return std::min(reach, length);
  }

  // Whether one stands between a place and what comes from another.
  static bool Parts(Vec2 place, Vec2 from) {
    return std::ranges::any_of(
        all, [&](const Shelter* each) { return each->Covers(place) && !each->Covers(from); });
  }

  // Whether one stands over a place, wherever the harm comes from: gas that was there before it.
  static bool Hides(Vec2 place) {
    return std::ranges::any_of(all, [&](const Shelter* each) { return each->Covers(place); });
  }

  // At a place where something from outside came no further.
  static void Flare(Vec2 place) {
    for (Shelter* each : all)
      if (each->Covers(place)) each->HitAt(place);
  }

  // Who stands inside one shoots out of it.
  static void LetOut(const SceneObject& shot, Vec2 from) {
    for (Shelter* each : all)
      if (each->Covers(from)) each->LetPass(shot);
  }

  virtual bool Covers(Vec2 place) const = 0;
  virtual void HitAt(Vec2) {}  // shows that something struck it
  virtual void LetPass(const SceneObject&) {}

 protected:
  ~Shelter() = default;
};

}  // namespace quill
