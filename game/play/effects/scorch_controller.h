// A trail of fire or smoke that follows a burnt piece. There are a few of them, used again and again.
#pragma once

#include "engine/physics/body.h"
#include "engine/render/particle_system.h"

namespace quill {

class ScorchController final : public Component {
 public:
  bool IsFree() const { return !Enabled(); }
  // Follows the body from the moment it flies, or else the object at once.
  void Follow(Body* body, SceneObject* object);

  void OnCreate() override;
  void OnFrame() override;

 private:
  void PutOut();

  Ref<Body> fragmentRb;
  Ref<SceneObject> fragmentTransform;
  Ref<ParticleSystem> particle;
  bool isActivated = false;
  int waitFrames = 0;
};

}  // namespace quill
