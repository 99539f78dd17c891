// A sign, a tent, a tree, a house: it swings when a shot flies past, and is blown up once its ground is gone.
// It only looks solid, and never takes part in play.
#pragma once

#include <vector>

#include "engine/object/component.h"

namespace quill {

class DestructibleSprite;
class Projectile;
struct Weapon;

class Scenery final : public Component {
 public:
  void OnStart() override;

 private:
  void WatchShot(Weapon*, Projectile* shot);
  Routine Swing(Ref<SceneObject> shot);
  void FindGround();
  void FindBanks(const Rect& look);
  void CheckGround();
  void FlyOff();

  Ref<DestructibleSprite> ground;
  std::vector<Vec2> holds;  // where it stands on that, or hangs from it
  bool isSwinging = false;
  bool isFlying = false;
};

}  // namespace quill
