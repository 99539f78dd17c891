// Powers an `EnemyShield` with a stream of bubbles. Any hit destroys it, and so does a hard fall.
#pragma once

#include "engine/object/event.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/starts_with_level.h"
#include "game/play/structures/footing.h"

namespace quill {

class ParticleSystem;

class ShieldGenerator final : public StartsWithLevel, public IDamageable {
 public:
  static void Describe(Type<ShieldGenerator>& type);

  Ref<SceneObject> shieldTransform;  // the shield that it powers
  bool isManuallyActivated = false;  // starts only when `ForceAlert` is called

  Event<> generatorDisabled;  // raised once, when it stops for any reason

  bool IsRunning() const { return !isDeactivated; }
  void ForceAlert();
  void SwitchOff();  // permanently
  HitResult Damage(const DamageArgs& hit) override;

  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  // A generator of a later stage is disabled before its `Init`, and must still work when that stage begins.
  void OnDisable() override {
    if (IsInited) SwitchOff();
  }

 private:
  void Init() override;
  void AimBeamAtShield() const;

  Ref<ParticleSystem> beam;
  Footing footing;
  bool isDeactivated = false;
};

}  // namespace quill
