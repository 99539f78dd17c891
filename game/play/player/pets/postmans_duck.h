// The postman's own duck, who accompanies him when he has no pet. She doesn't help, she only reacts: she
// covers her ears, panics, and counts the shots.
#pragma once

#include "game/play/hits/blast_listener.h"
#include "game/play/player/pets/pet_controller.h"

namespace quill {

class PostmansDuck final : public PetController, public BlastListener {
 public:
  static void Describe(Type<PostmansDuck>& type);
  void OnStart() override;
  void OnEnable() override { Register(); }
  void OnDisable() override { Unregister(); }
  void OnBlast(Vec2 center, double radius) override;

 protected:
  void PlayTrickSound(int) override { Quack(); }

 private:
  void SetEarsCovered(bool covered);
  void AnimateReactionToShot();
  void Panic(Component* attacker);
  void Quack();  // called by animation clips
};

}  // namespace quill
