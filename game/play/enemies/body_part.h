// Stand on an enemy's limbs, and tell him what they feel.
#pragma once

#include "engine/object/component.h"

namespace quill {

class EnemyController;

class BodyPart : public Component {
 public:
  void OnCreate() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;
  void OnParticleHit(SceneObject& particles) override;

 protected:
  Ref<EnemyController> parent;
};

// Nobody survives a fall on his head.
class HeadBodyPart final : public BodyPart {
 public:
  void OnContact(const Contact& contact) override;
};

}  // namespace quill
