#include "game/play/structures/destructible_connection.h"

#include "engine/assets/assets.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/terrain/destructible_sprite.h"

namespace quill {

COMPONENT(DestructibleConnection);

// When a girder splits, each piece gets a copy of this component. Only the piece at the gear gets the joint;
// the other copies remove themselves.
void DestructibleConnection::OnStart() {
  const TemplateName gearName = "ConnectionGear"_template;
  if (!joint) joint = Get<FixedJoint>();
  gear = Object().Find(gearName);
  if (!joint || !joint->Enabled()) return Disconnect();
  if (!gear) gear = Assets::Instantiate(gearName, {.position = Anchor(), .parent = &Object()});
  gear->name = gearName;
  gear->SetActive(true);
  auto& beam = *Get<DestructibleSprite>();
  beam.split.Add(this, &DestructibleConnection::PassJointOn);
  beam.modified.Add(this, [this, &beam](Rect hole) { DisconnectIfJointIsCut(beam, hole); });
  ListenToConnectedBeam();
  CheckBeams();
}

Vec2 DestructibleConnection::Anchor() const { return Object().ToWorld(joint->Anchor()); }

void DestructibleConnection::ListenToConnectedBeam() {
  auto* beam = joint->ConnectedBody() ? joint->ConnectedBody()->Get<DestructibleSprite>() : nullptr;
  if (!beam) return;
  beam->split.Add(this, &DestructibleConnection::Follow);
  beam->modified.Add(this, [this, beam](Rect hole) { DisconnectIfJointIsCut(*beam, hole); });
}

// Any hole that touches the gear disconnects the girders, even if there is metal left at the gear's center.
void DestructibleConnection::DisconnectIfJointIsCut(const DestructibleSprite& beam, Rect hole) {
  if (!joint) return;
  constexpr Vec2 half{1, 1};  // the gear's visible size
  const Vec2 middle = beam.Object().ToLocal(Anchor());
  if (hole.Overlaps({middle - half, middle + half})) Disconnect();
}

void DestructibleConnection::CheckBeams() {
  if (!joint) return;
  const Body* other = joint->ConnectedBody();
  const auto* beam = other ? other->Get<DestructibleSprite>() : nullptr;
  if (!Get<DestructibleSprite>()->IsSolidAt(Anchor()) || !beam || !beam->IsSolidAt(Anchor())) Disconnect();
}

void DestructibleConnection::PassJointOn(const Pieces& pieces) {
  if (!joint || Get<DestructibleSprite>()->IsSolidAt(Anchor())) return;
  for (const Ref<DestructibleSprite>& each : pieces)
    if (each && each->IsSolidAt(Anchor())) {
      auto& weld = each->Object().Add<FixedJoint>();
      weld.SetAnchor(joint->Anchor());
      weld.SetConnectedBody(joint->ConnectedBody());
      each->Get<DestructibleConnection>()->joint = weld;
    }
  Disconnect();
}

void DestructibleConnection::Follow(const Pieces& pieces) {
  if (!joint) return;
  for (const Ref<DestructibleSprite>& each : pieces)
    if (each && each->IsSolidAt(Anchor())) {
      if (each->Get<Body>() == joint->ConnectedBody()) return;
      joint->SetConnectedBody(each->Get<Body>());
      return ListenToConnectedBeam();
    }
  Disconnect();
}

void DestructibleConnection::Disconnect() {
  if (joint) joint->Destroy();
  joint = nullptr;
  if (gear) gear->SetActive(false);
  Destroy();
}

}  // namespace quill
