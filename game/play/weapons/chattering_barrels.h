// The barrels of a gun that fires many shots per pull of the trigger: they spin up, slow down, and smoke.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Animator;
class ParticleSystem;
class PlayerWeapon;

class ChatteringBarrels final : public Component {
 public:
  static void Describe(Type<ChatteringBarrels>& type);

  void OnCreate() override;
  void StartSpinning();

 private:
  Routine Chatter();

  Ref<PlayerWeapon> weapon;
  Ref<Animator> anim;
  Ref<ParticleSystem> overheat;
};

}  // namespace quill
