// A fan that blows or sucks along its up axis and moves shots and loose bodies in its stream. It stops
// without power, and breaks when its housing is hit or its ground is gone.
#pragma once

#include "engine/assets/names.h"
#include "game/play/devices/power/powered_device.h"
#include "game/play/devices/power/wind.h"
#include "game/play/hits/flight.h"
#include "game/play/structures/footing.h"

namespace quill {

class Animator;
class Collider;

NAMED_ENUM(FanType, Pushing, Pullling)

class FanController : public PoweredDevice, public ShotDeflector, public Wind {
 public:
  static void Describe(Type<FanController>& type);

  FanType fanType = FanType::Pushing;
  bool canBeDestroyed = true;
  TemplateName contactParticle;  // shown when something hits the fan

  bool IsOperational() const { return HasPower(); }
  Vec2 FanBlow(Vec2 position) const;
  void Deflect(Flight& flight) const override;

  void Deactivate() override;
  void DestroyFan();
  HitResult Damage(const DamageArgs& hit) override;

  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;

 protected:
  void Init() override;
  void Blow(bool on);
  void WakeHoveringBodies() const;  // lets these bodies fall when the stream stops

  Ref<Collider> area;
  Ref<Animator> fanAnim;

 private:
  void BlowLooseThings() const;
  SceneObject& AirStreamParticles() const {
    return fanType == FanType::Pushing ? *pushingParticle : *pullingParticle;
  }

  Ref<SceneObject> pushingParticle, pullingParticle;
  Ref<SceneObject> fanBody;
  Footing footing;
  double nextParticlesAt = 0;  // game time before which no more contact particles appear
};

}  // namespace quill
