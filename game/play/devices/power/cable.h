// Brings power to a device, from its plug at the first point of its collider to the last. What it is
// connected with, it knows by where its ends lie: generators, buttons, other cables. When it breaks, or
// what holds one of its ends is gone, everything behind it is without power, and the rest hangs down.
#pragma once

#include <vector>

#include "engine/data/polyline.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class PoweredDevice;
class Rope;

class Cable final : public StartsWithLevel, public IDamageable {
 public:
  static void Describe(Type<Cable>& type);

  bool isUnbreakable = false;
  Ref<PoweredDevice> poweredDevice;  // the one above it, unless given

  void BreakCable(Vec2 position);
  HitAnswer Damage(const DamageArgs& hit) override;

  void OnFrame() override;

 private:
  void Init() override;
  Routine GetConnectedCablesAndGenerators();
  bool IsCloseToButton(const DamageArgs& hit) const;

  // This cable and the whole ones that lead on from it.
  std::vector<Cable*> Network();
  void DeactivateAllDevices();
  void ActivateAllDevices();

  void LoseGenerator();
  void HangLoose(Vec2 cut);
  void CheckStartConnections();
  void DisappearConnector();

  Polyline Path() const;  // in the world

  Ref<SceneObject> cableEnd;  // the plug
  Ref<Rope> dummyCable;       // what hangs from it once the cable is broken
  std::vector<Ref<SceneObject>> buttons;
  std::vector<Ref<Cable>> startAdjacentCables, endAdjacentCables;
  bool isBroken = false;
};

}  // namespace quill
