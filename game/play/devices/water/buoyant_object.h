// A raft with several floats. Each float pushes the raft up in proportion to the float's depth, so the raft
// bobs and rocks. Objects on the raft move along. A hit that damages structures kills the enemies on the
// raft. The raft doesn't float until the water has moved to the height set for the stage.
#pragma once

#include <vector>

#include "game/play/devices/water/water.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class BuoyantObject final : public StartsWithLevel, public ISkipWaterBuoyancy, public IDamageable {
 public:
  static void Describe(Type<BuoyantObject>& type);

  HitResult Damage(const DamageArgs& hit) override;
  void OnPhysicsStep() override;

 private:
  void Init() override;
  void Float(const Water& water);

  std::vector<Ref<SceneObject>> _buoys;  // the floats
  double _buoyancy = 50;
  double _drag = 7, _angularDrag = 5;  // while any of the raft's floats is in the water
  double _wavesHeight = 0.06, _wavesFrequency = 0.35, _wavesSpeed = 3;

  Ref<Body> _body;
  double afloat = 0;  // seconds since the raft began to float; the phase of the waves
};

}  // namespace quill
