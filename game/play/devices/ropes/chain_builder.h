// Hangs a heavy thing on a chain, or on two side by side, from a body above, a ceiling or the sky. A blast
// breaks the link that is nearest to it, a beam each that it crosses.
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

// Balls and bullets leave a chain whole.
bool BreaksChains(const DamageArgs& hit);

class ChainBuilder final : public Component, public IDamageable {
 public:
  static void Describe(Type<ChainBuilder>& type);

  TemplateName link, head;
  int links = 6;
  double headMass = 0;  // 0: as its template has it
  Ref<Body> attachChainTo;

  void DetachChain(Vec2 position);
  HitAnswer Damage(const DamageArgs& hit) override;
  bool FeelsEachPart() const override { return true; }

  void OnCreate() override;
  void OnEnable() override;

 private:
  // What a row hangs on: a hinge for each link and one for the head, and the stay, a joint straight from the
  // top to the head. Hinges alone can't carry anything heavy.
  struct Row {
    std::vector<Ref<HingeJoint>> hinges;
    Ref<DistanceJoint> stay;
  };

  void HangRow(HingeJoint& last, DistanceJoint& stay);

  std::vector<Row> rows;
};

}  // namespace quill
