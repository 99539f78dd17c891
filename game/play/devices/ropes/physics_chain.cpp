#include "game/play/devices/ropes/physics_chain.h"

#include <cmath>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "game/play/devices/ropes/chain_builder.h"

namespace quill {

COMPONENT(PhysicsChain);
COMPONENT(PhysicsChainLink);

void PhysicsChain::Describe(Type<PhysicsChain>& type) {
  type.AddFields<&PhysicsChain::_start, &PhysicsChain::_end, &PhysicsChain::_linkPrefab,
                 &PhysicsChain::_linkLength>();
}

// Places the links along the curve in which the chain hangs at rest, so that nothing moves before it is
// touched.
void PhysicsChain::OnCreate() {
  constexpr double slack = 1.04;
  if (!_start || !_end) return;
  const Vec2 from = _start->Position(), span = _end->Position() - from;
  const double count = std::ceil(span.Length() * slack / _linkLength);
  const double longer = count * _linkLength / span.Length() - 1;
  const double sag = span.Length() * std::sqrt(3.0 / 8 * longer);
  for (int i = 0; i < count; ++i) {
    const double share = (i + 0.5) / count;
    const Vec2 along = span + Vec2{0, 4 * sag * (2 * share - 1)};
    AppendLink(from + span * share - Vec2{0, 4 * sag * share * (1 - share)}, along.Angle() + 90);
  }
  if (_links.empty()) return;
  auto& last = _links.back()->Object().Add<HingeJoint>();
  last.SetAnchor({0, -_linkLength / 2});
  last.SetConnectedBody(_end->Get<Body>());
}

void PhysicsChain::AppendLink(Vec2 position, double angle) {
  const SceneObject* made =
      Assets::Instantiate(_linkPrefab, {.position = position, .angle = angle, .parent = &Object()});
  if (!made) return;
  auto* hinge = made->Get<HingeJoint>();
  hinge->SetConnectedBody(_links.empty() ? _start->Get<Body>() : _links.back()->Get<Body>());
  _links.emplace_back(hinge);
}

HitResult PhysicsChainLink::Damage(const DamageArgs& hit) {
  if (!BreaksChains(hit)) return HitResult::Ignored;
  Get<HingeJoint>()->SetEnabled(false);
  Get<Body>()->Wake();
  return HitResult::FliesOn;
}

}  // namespace quill
