// The energy shield skill: a bubble that blocks all hits from outside and keeps the postman in place. Enemy
// shots disappear at its surface; shots from inside pass.
#pragma once

#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "engine/render/particle_system.h"
#include "game/play/hits/shelter.h"

namespace quill {

class EnergyShieldController final : public Component, public Shelter {
 public:
  static void Describe(Type<EnergyShieldController>& type);

  bool Covers(Vec2 place) const override;
  void HitAt(Vec2 place) override;
  void DeactivateShield();

  void OnStart() override;
  void OnFrame() override;
  void OnTrigger(const Trigger& touch) override;

 private:
  void Grow(double from, double to);

  Ref<SceneObject> hit;  // effect that faces the point of impact
  Ref<ParticleSystem> hitWeapons, sparks;
  double lifetime = 10;
  double shieldSize = 4.8;
  std::vector<ScopedHold> frozen;
  bool isActive = true;
};

}  // namespace quill
