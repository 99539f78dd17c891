// Components that fit objects on the map to the screen's aspect ratio, once the map is ready. The objects are
// authored for a ratio of 2:1.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

// Moves and scales an element.
class UITransformAdjust final : public Component {
 public:
  static void Describe(Type<UITransformAdjust>& type);
  void OnStart() override;

 private:
  void Adjust(double aspect);

  Vec2 variation;  // offset per 1.0 of aspect ratio above 2
  double scaleCorr = 2;
};

// Scales a particle system and, optionally, its speed.
class ParticleScaleAdjust final : public Component {
 public:
  static void Describe(Type<ParticleScaleAdjust>& type);
  void OnStart() override;

 private:
  void Adjust(double aspect);

  bool adjustSpeed = false;
};

}  // namespace quill
