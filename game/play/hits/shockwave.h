// The wave of a very great blast: it runs outwards and strikes everything that it reaches, once. What breaks
// does so one after the other, so that no frame has much to do.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Shockwave final : public Component {
 public:
  static void Describe(Type<Shockwave>& type);

  double killerBlastRadius = 22;
  int bossDamage = 2;

  void OnStart() override;
  void OnPhysicsStep() override;

 private:
  void Reach(const SceneObject& target);

  std::vector<Ref<SceneObject>> targets;  // nearest first
  std::size_t next = 0;
  std::vector<const IDamageable*> struck;
  double radius = 0;
};

}  // namespace quill
