// Decoration such as signs, tents, trees and houses. It swings when a shot flies past and is blown away once
// its ground is destroyed, but never affects gameplay.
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
  void SwingWhenShotPasses(Weapon*, Projectile* shot);
  Routine Swing(Ref<SceneObject> shot);
  void RememberSupport();
  void BlowAwayIfUnsupported();
  bool IsBlownAway() const;  // also when the structure that carried it has broken

  Ref<DestructibleSprite> ground;
  // Points in `ground` on which the decoration stands or from which it hangs. All must stay solid.
  std::vector<Vec2> holds;
  bool isSwinging = false;
};

}  // namespace quill
