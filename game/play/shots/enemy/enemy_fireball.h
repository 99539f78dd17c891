// What wizards, monsters and volcanoes throw: fire, spikes, pumpkins, bottles. Hurts the first target that it
// meets, shoots down the player's shots, and bursts.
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
  void Explode();  // bursts without doing damage

  void OnPhysicsStep() override;
  void OnFrame() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual void GetEffects(SceneObject& other);  // `other` is what it hit

 private:
  void Hurt(SceneObject& other);

  TemplateName explosion;
  SoundName sound = "FireballBounce"_sound;
  bool isRotatingType = false;  // its sprite points in the direction of flight
  bool hasBurst = false;
};

}  // namespace quill
