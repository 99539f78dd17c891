// Fit what stands on a map to the screen's shape, once the map is ready. As written, things suit a screen
// that is twice as wide as high.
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

  Vec2 variation;  // by how far it moves where the screen is wider by its height
  double scaleCorr = 2;
};

// Particles spread as wide as the screen asks for, and as fast.
class ParticleScaleAdjust final : public Component {
 public:
  static void Describe(Type<ParticleScaleAdjust>& type);
  void OnStart() override;

 private:
  void Adjust(double aspect);

  bool adjustSpeed = false;
};

}  // namespace quill
