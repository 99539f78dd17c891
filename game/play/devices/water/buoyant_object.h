// A raft. Its floats push it up by how deep they lie, so it bobs and rocks; what stands on it rides along.
// A hit that would break a wall sweeps its crew into the sea. It waits until the water has reached its stage.
#pragma once

#include <vector>

#include "game/play/devices/water/water.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class BuoyantObject final : public StartsWithLevel, public ISkipWaterBuoyancy, public IDamageable {
 public:
  static void Describe(Type<BuoyantObject>& type);

  HitAnswer Damage(const DamageArgs& hit) override;
  void OnPhysicsStep() override;

 private:
  void Init() override;
  void Float(const Water& water);

  std::vector<Ref<SceneObject>> _buoys;
  double _buoyancy = 50;
  double _drag = 7, _angularDrag = 5;  // while a float is in the water
  double _wavesHeight = 0.06, _wavesFrequency = 0.35, _wavesSpeed = 3;

  Ref<Body> _body;
  double afloat = 0;  // seconds; the waves begin with it, however long the game has run
};

}  // namespace quill
