// Components on an enemy's limbs. They forward contacts, triggers and flames to its `EnemyController`.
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

// The head. Unlike other parts, it also kills the enemy when it hits the ground in a fall.
class HeadBodyPart final : public BodyPart {
 public:
  void OnContact(const Contact& contact) override;
};

}  // namespace quill
