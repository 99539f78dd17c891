// A skill that strikes from the air. While a finger draws it over the level, marks lie where it will land;
// let go, it is on its way. Nobody shoots meanwhile. Whoever removes it before has cancelled it.
#pragma once

#include <optional>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/hold.h"
#include "engine/object/type.h"
#include "engine/physics/layers.h"
#include "game/base/layer.h"

namespace quill {

class SkillAim : public Component {
 public:
  static void Describe(Type<SkillAim>& type);

  void PointAt(Vec2 pixel);
  void Release();

  void OnCreate() override;
  void OnLateFrame() override;

 protected:
  virtual void Launch() = 0;
  bool Throw(const TemplateName& shot, Vec2 from) const;
  void Finish();

  struct Drop {
    Vec2 from, to;
    Ref<SceneObject> mark;
  };
  std::vector<Drop> drops;  // from left to right
  Vec2 velocity{10, -10};   // of what falls
  double gravityScale = 0;

 private:
  void LayMarks();

  std::optional<Vec2> finger;
  TemplateName aimPoint;
  int dropCount = 1;
  double dropDistance = 5;
  double radius = 0.56;
  LayerNumber layer{Layer::playerProjectile};  // which tells what stops it
  double lead = 0;                             // by which it starts left of the finger
  Hold noShooting, strike;
  bool hasReleased = false;
  bool isStageOver = false;  // play has moved on since
};

}  // namespace quill
