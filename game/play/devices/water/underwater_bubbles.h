// Shows rising bubbles while their starting point is under water. A mask hides them above the surface.
//
//   "UnderwaterBubbles": { "_particles": "Bubbles", "_particleLevel": "Bubbles", "_waterLevel": "Surface" }
#pragma once

#include "engine/data/names.h"
#include "engine/object/type.h"
#include "game/play/devices/water/water.h"

namespace quill {

class ParticleSystem;

NAMED_ENUM(SurfaceNormal, Up, Down)

class UnderwaterBubbles final : public Component, public IWaterObject {
 public:
  static void Describe(Type<UnderwaterBubbles>& type);

  void SetWater(Water* newWater) override;

  void OnEnable() override { UpdateBubblesEnabling(); }
  void OnLateFrame() override;

 private:
  void UpdateBubblesEnabling();

  Ref<SceneObject> _particleLevel;  // starting point of the bubbles
  Ref<ParticleSystem> _particles;
  Ref<SceneObject> _waterLevel;               // the mask, which stays at the surface
  SurfaceNormal _normal = SurfaceNormal::Up;  // direction of the mask's y axis

  Ref<Water> water;
};

}  // namespace quill
