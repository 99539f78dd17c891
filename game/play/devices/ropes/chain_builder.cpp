#include "game/play/devices/ropes/chain_builder.h"

#include <limits>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/render/sprite_renderer.h"
#include "game/base/tags.h"
#include "game/play/structures/footing.h"

namespace quill {

COMPONENT(ChainBuilder);

bool BreaksChains(const DamageArgs& hit) { return hit.Blast || hit.CustomData == Tags::LaserBeam; }

void ChainBuilder::Describe(Type<ChainBuilder>& type) {
  type.AddFields<&ChainBuilder::link, &ChainBuilder::head, &ChainBuilder::links, &ChainBuilder::headMass,
                 &ChainBuilder::attachChainTo, &ChainBuilder::isUnbreakable>();
}

void ChainBuilder::OnCreate() {
  SceneObject* end = Assets::Instantiate(head, {.parent = &Object(), .active = false});
  if (!end) return;
  const auto hinges = end->GetAll<HingeJoint>();
  const auto lengthLimits = end->GetAll<DistanceJoint>();
  if (headMass > 0) end->Get<Body>()->SetMass(headMass);
  end->SetLocalPosition({0, -links - hinges[0]->Anchor().y});
  for (std::size_t i = 0; i < hinges.size(); ++i) BuildChain(*hinges[i], *lengthLimits[i]);
  // The head is only activated in its final position. That way it stays asleep, and a chain that starts
  // at an angle doesn't swing before something touches it.
  end->SetActive(true);
}

// Runs when the stage begins. Breaks the chain once the ceiling that holds it is gone.
void ChainBuilder::OnEnable() {
  const Vec2 top = Object().Position();
  if (!attachChainTo) Start(WatchHangingPoint(top, [this, top] { DetachChain(top); }));
}

void ChainBuilder::BuildChain(HingeJoint& headHinge, DistanceJoint& lengthLimit) {
  // Makes the distance joint a little longer than the chain, so that the links carry the load and stay taut.
  constexpr double slack = 0.03;
  Chain& chain = chains.emplace_back();
  const double x = headHinge.Anchor().x;
  Body* above = attachChainTo.Get();
  for (int i = 0; i < links; ++i) {
    SceneObject* made =
        Assets::Instantiate(link, {.position = Object().ToWorld({x, -i - 0.5}), .parent = &Object()});
    if (!made) return;
    made->Get<SpriteRenderer>()->order -= i;  // drawn behind the link above
    chain.hinges.emplace_back(made->Get<HingeJoint>());
    if (above) chain.hinges.back()->SetConnectedBody(above);
    above = made->Get<Body>();
  }
  headHinge.SetConnectedBody(above);
  chain.hinges.emplace_back(headHinge);

  const Vec2 top = Object().ToWorld({x, 0});
  if (attachChainTo) lengthLimit.SetConnectedBody(attachChainTo.Get());
  lengthLimit.SetConnectedAnchor(attachChainTo ? attachChainTo->Object().ToLocal(top) : top);
  lengthLimit.SetDistance(links + slack);
  chain.lengthLimit = lengthLimit;
}

void ChainBuilder::DetachChain(Vec2 position) {
  Chain* hit = nullptr;
  HingeJoint* nearest = nullptr;
  double distance = std::numeric_limits<double>::max();
  for (Chain& chain : chains)
    for (const Ref<HingeJoint>& each : chain.hinges) {
      const double away = each ? Distance(each->Object().Position(), position) : distance;
      if (away >= distance) continue;
      distance = away;
      nearest = each.Get();
      hit = &chain;
    }
  if (!nearest) return;
  nearest->SetEnabled(false);
  nearest->Get<Body>()->Wake();
  if (hit->lengthLimit) hit->lengthLimit->SetEnabled(false);
}

// A blast hits every link within its reach. All these hits break the same link, the one nearest to the
// blast's center.
HitResult ChainBuilder::Damage(const DamageArgs& hit) {
  if (isUnbreakable || !BreaksChains(hit)) return HitResult::Ignored;
  DetachChain(hit.Origin());
  return HitResult::Stopped;
}

}  // namespace quill
