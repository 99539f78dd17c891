// The interface of enemies for all folders under `play`. A stage is cleared when all of its enemies are dead.
#pragma once

#include "engine/object/event.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class Enemy : public StartsWithLevel {
 public:
  Event<> enemyDied;  // raised once per enemy, after `isDead` is set
  bool isDead = false;
  Ref<SceneObject> CenterOfBody;  // the figure's "chest" part, unless the template sets another
  Vec2 Middle() const { return (CenterOfBody ? *CenterOfBody : Object()).Position(); }

  virtual int Health() const { return !isDead; }  // hits left until it dies
  virtual bool IsOffBalance() const { return false; }
  // True if shots of other enemies always pass through this one. Otherwise they only do so near the shooter.
  virtual bool IgnoresFriendlyFire() const { return false; }

 protected:
  void Init() override {}
};

}  // namespace quill
