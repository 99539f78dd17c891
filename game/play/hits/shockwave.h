// The shock wave of a very large explosion: expands and hits everything in reach once. Targets break one
// after the other, which spreads the load over several frames.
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

  std::vector<Ref<SceneObject>> targets;  // sorted by distance
  std::size_t next = 0;
  std::vector<const IDamageable*> struck;
  double radius = 0;
};

}  // namespace quill
