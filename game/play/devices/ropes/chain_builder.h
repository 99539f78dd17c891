// Hangs a heavy object on one chain, or on two side by side, from a body, the ceiling or the sky. A blast
// breaks the nearest link; a laser beam breaks each link that it crosses.
//
//   { "base": "Chain", "at": [8, 12], "fields": { "ChainBuilder": { "links": 7, "head": "Blade" } } }
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Body;
class DistanceJoint;
class HingeJoint;

// True for blasts and laser beams. Balls and bullets don't break chains.
bool BreaksChains(const DamageArgs& hit);

class ChainBuilder final : public Component, public IDamageable {
 public:
  static void Describe(Type<ChainBuilder>& type);

  TemplateName link, head;  // `head` is the heavy object at the lower end
  int links = 6;
  double headMass = 0;  // 0: the mass in the template of the head
  Ref<Body> attachChainTo;
  bool isUnbreakable = false;

  void DetachChain(Vec2 position);
  HitResult Damage(const DamageArgs& hit) override;
  bool TakesHitPerPart() const override { return true; }

  void OnCreate() override;
  void OnEnable() override;

 private:
  // The joints of one chain. Each link has a hinge, and so does the heavy object at the lower end. Hinges
  // alone can't carry it, so `lengthLimit` also connects it directly to the chain's attachment point.
  struct Chain {
    std::vector<Ref<HingeJoint>> hinges;
    Ref<DistanceJoint> lengthLimit;
  };

  void BuildChain(HingeJoint& headHinge, DistanceJoint& lengthLimit);

  std::vector<Chain> chains;
};

}  // namespace quill
