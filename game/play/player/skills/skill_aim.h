// Base of skills that strike from above. While the player drags the skill across the level, marks show where
// its shots will land. `LaunchShots` ends the drag. Shooting is disabled during the drag. To cancel, destroy
// the object before `LaunchShots`.
#pragma once

#include <optional>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "engine/physics/layers.h"
#include "game/base/layer.h"

namespace quill {

class SkillAim : public Component {
 public:
  static void Describe(Type<SkillAim>& type);

  void AimAt(Vec2 pixel);
  void LaunchShots();

  void OnCreate() override;
  void OnLateFrame() override;

 protected:
  virtual void Launch() = 0;
  bool Throw(const TemplateName& shot, Vec2 from) const;
  void EndSkill();

  struct Drop {
    Vec2 from, to;
    Ref<SceneObject> mark;
  };
  std::vector<Drop> drops;  // from left to right
  Vec2 velocity{10, -10};   // initial velocity of the falling objects
  double gravityScale = 0;

 private:
  void PlaceMarkers();

  std::optional<Vec2> finger;
  TemplateName aimPoint;
  int dropCount = 1;
  double dropDistance = 5;
  double radius = 0.56;
  bool stopsAtWater = false;                   // the falling objects explode at the water's surface
  LayerNumber layer{Layer::playerProjectile};  // of the falling objects; decides what stops them
  double lead = 0;                             // how far left of the finger the first object starts to fall
  ScopedHold noShooting, strike;
  bool hasReleased = false;
  bool isStageOver = false;  // play has moved on to the next stage
};

}  // namespace quill
