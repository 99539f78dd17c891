// An enemy, as far as a level knows it: somebody who must die before the stage is cleared.
#pragma once

#include "engine/object/event.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class Enemy : public StartsWithLevel {
 public:
  Event<> enemyDied;  // once, whichever way it died; isDead is set already
  bool isDead = false;
  Ref<SceneObject> CenterOfBody;  // its figure's chest, unless its template says otherwise
  Vec2 Middle() const { return (CenterOfBody ? *CenterOfBody : Object()).Position(); }

  virtual int Health() const { return !isDead; }  // hits that it still bears
  virtual bool IsOffBalance() const { return false; }
  // Shots of its own side fly past it, however far away it is.
  virtual bool IsSpared() const { return false; }

 protected:
  void Init() override {}
};

}  // namespace quill
