// Feeds an enemy shield with a stream of bubbles. Any hit destroys it, and so does the fall once its ground
// is gone.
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

  Ref<SceneObject> shieldTransform;  // what it feeds
  bool isManuallyActivated = false;  // waits for ForceAlert

  Event<> generatorDisabled;  // once, whatever ends it

  bool IsRunning() const { return !isDeactivated; }
  void ForceAlert();
  void SwitchOff();  // for good
  HitAnswer Damage(const DamageArgs& hit) override;

  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  // A later stage is switched off before it begins.
  void OnDisable() override {
    if (IsInited) SwitchOff();
  }

 private:
  void Init() override;
  void BlowAtShield() const;

  Ref<ParticleSystem> beam;
  Footing footing;
  bool isDeactivated = false;
};

}  // namespace quill
