// A trail of fire or smoke that follows a burnt fragment. Belongs to ParticleEmitter's pool.
#pragma once

#include "engine/physics/body.h"
#include "engine/render/particle_system.h"

namespace quill {

class ScorchController final : public Component {
 public:
  bool IsFree() const { return !Enabled(); }
  // Follows the body once it is fast enough, or `object` at once if `body` is null.
  void Follow(Body* body, SceneObject* object);

  void OnCreate() override;
  void OnFrame() override;

 private:
  void Extinguish();

  Ref<Body> fragmentRb;
  Ref<SceneObject> fragmentTransform;
  Ref<ParticleSystem> particle;
  bool isActivated = false;
  int waitFrames = 0;
};

}  // namespace quill
