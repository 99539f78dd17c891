// Wind without a visible fan, within its collider. It only affects the player's shots.
#pragma once

#include "engine/object/type.h"
#include "game/play/devices/power/wind.h"
#include "game/play/hits/flight.h"

namespace quill {

class Collider;

class SimpleFanMechanism final : public Component, public ShotDeflector, public Wind {
 public:
  static void Describe(Type<SimpleFanMechanism>& type);

  bool isOperational = true;

  void Deflect(Flight& flight) const override;

  void OnEnable() override;
  void OnDisable() override { Unregister(); }

 private:
  Ref<Collider> area;
};

}  // namespace quill
