// A cable that powers a device. It runs from its plug, at the collider's first point, to the last point, and
// is connected to the generators, buttons and cables near its ends. If it breaks, or what holds one of its
// ends moves away, all devices behind it lose power and the pieces hang down.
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
  Ref<PoweredDevice> poweredDevice;  // by default the nearest one among the cable's parents

  void BreakCable(Vec2 position);
  HitResult Damage(const DamageArgs& hit) override;

  void OnFrame() override;

 private:
  void Init() override;
  Routine GetConnectedCablesAndGenerators();
  bool IsCloseToButton(const DamageArgs& hit) const;

  // This cable and all unbroken ones that lead on from it.
  std::vector<Cable*> Network();
  void DeactivateAllDevices();
  void ActivateAllDevices();

  void BreakAtGenerator();
  void ShowLoosePieces(Vec2 cut);
  void CheckStartConnections();
  void DisappearConnector();

  Polyline Path() const;  // in world coordinates

  Ref<SceneObject> cableEnd;  // the plug
  Ref<Rope> dummyCable;       // a loose piece, shown after the cable has broken
  std::vector<Ref<SceneObject>> buttons;
  std::vector<Ref<Cable>> startAdjacentCables, endAdjacentCables;
  bool isBroken = false;
};

}  // namespace quill
