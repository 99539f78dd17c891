// What magicians, monsters and volcanoes throw: fire, spikes, pumpkins, bottles. It hurts the player or
// whoever else it meets first, knocks the player's shots out of the air, and bursts.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/enemy_shot.h"

namespace quill {

class EnemyFireball : public Component, public EnemyShot {
 public:
  static void Describe(Type<EnemyFireball>& type);

  void Launch(Vec2 velocity) override;
  void Explode();  // harming nobody

  void OnPhysicsStep() override;
  void OnFrame() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual void GetEffects(SceneObject& other);  // of its burst on this one

 private:
  void Hurt(SceneObject& other);

  TemplateName explosion;
  SoundName sound = "FireballBounce"_sound;
  bool isRotatingType = false;  // its tip flies ahead
  bool hasBurst = false;
};

}  // namespace quill
