// A chain that hangs between two objects and sags a little. Blasts and laser beams break every link that they
// reach.
//
//   { "base": "ChainSpan", "fields": { "PhysicsChain": { "_start": "../Post 1", "_end": "../Post 2" } } }
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class HingeJoint;

class PhysicsChain final : public Component {
 public:
  static void Describe(Type<PhysicsChain>& type);

  Ref<SceneObject> _start, _end;  // an object without a body is a fixed point

  void OnCreate() override;

 private:
  void AppendLink(Vec2 position, double angle);

  TemplateName _linkPrefab;
  double _linkLength = 1;

  std::vector<Ref<HingeJoint>> _links;
};

class PhysicsChainLink final : public Component, public IDamageable {
 public:
  HitResult Damage(const DamageArgs& hit) override;
};

}  // namespace quill
