// Connects objects made from records. Records identify the other object only by its kind and position.
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/destructible_sprite.h"
#include "game/play/devices/ropes/chain_builder.h"
#include "game/play/enemies/enemy_shield.h"
#include "game/play/enemies/shield_generator.h"
#include "game/play/records/record.h"
#include "game/play/structures/destructible_connection.h"
#include "game/play/structures/rope.h"

namespace quill::Records {

namespace {

// Welds a metal piece to the nearest piece of the recorded kind, measured between their anchors.
void Weld(SceneObject& piece, const Json& record) {
  if (!record.value("IsConnected", false) || !record.contains("MetalTypeOfConnectedRB")) return;
  const std::string kind =
      TemplateOf(Rules("kinds").at("Metals"), {{"MetalType", record["MetalTypeOfConnectedRB"]}}) + "(Clone)";
  const Vec2 anchor = ToVec2(Member(record, "JointAnchor")),
             partnersAnchor = ToVec2(Member(record, "JointConnectedAnchor"));
  SceneObject* partner = nullptr;
  const auto distance = [&](const SceneObject& other) {
    return Distance(other.ToWorld(partnersAnchor), piece.ToWorld(anchor));
  };
  for (SceneObject* each : piece.Parent()->Children())
    if (each != &piece && each->name == kind && (!partner || distance(*each) < distance(*partner)))
      partner = each;
  if (!partner) return;
  auto& joint = piece.Add<FixedJoint>();
  joint.SetConnectedBody(partner->Get<Body>());
  joint.SetAnchor(anchor);
  joint.SetConnectedAnchor(partnersAnchor);
  piece.Add<DestructibleConnection>();
}

// Creates an empty object at `x` and stores its path in `field`. Enemies take their patrol limits and
// shooting positions from such objects.
void Mark(SceneObject& object, const char* field, const Json& x) {
  SceneObject& stage = *object.Parent();
  SceneObject& mark = SceneObject::Create(field + std::to_string(stage.Children().size()), &stage);
  mark.SetPosition({x.get<double>(), 0});
  Set(object, field, "../" + mark.name);
}

Body* FindSupport(SceneObject& level, const Json& position, const Json& tag) {
  constexpr double near = 0.2;
  const auto wanted = tag.is_string() ? Tag::Find(tag.get_ref<const std::string&>()) : std::nullopt;
  if (position.empty() || !wanted) return nullptr;
  for (Body* each : level.GetAllInChildren<Body>(true))
    if (each->Object().tag == *wanted && Distance(each->Object().Position(), ToVec2(position)) < near)
      return each;
  return nullptr;
}

// Connects this piece to the loose hinges of other objects that lie inside it, such as those of lanterns.
void AttachLooseHinges(const SceneObject& piece) {
  const auto* look = piece.Get<SpriteRenderer>();
  if (!look || !piece.Get<DestructibleSprite>()) return;
  for (HingeJoint* each : piece.Parent()->GetAllInChildren<HingeJoint>(true))
    if (!each->ConnectedBody() &&
        look->LocalBounds().Contains(piece.ToLocal(each->Object().ToWorld(each->Anchor()))))
      each->SetConnectedBody(piece.Get<Body>());
}

// Moves both ends of the rope to their anchors. The rope is only drawn: a distance joint limits how far the
// two bodies can move apart.
void TieRope(Rope& rope, Body* above, Body* below, const Json& record) {
  SceneObject &start = *rope.Object().Find("startPoint"), &end = *rope.Object().Find("endPoint");
  const auto tie = [&](Ref<SceneObject>& tied, SceneObject& point, Body* holder, const char* anchor) {
    if (!holder) return;
    tied = holder->Object();
    if (const Json& position = Member(record, anchor); !position.empty())
      point.SetPosition(holder->Object().ToWorld(ToVec2(position)));
  };
  tie(rope.tiedAbove, start, above, "StartConnectedAnchor");
  tie(rope.tiedBelow, end, below, "EndConnectedAnchor");
  if (const double length = record.value("FullLength", 0.0); length > 0)
    rope.slack = std::max(0.0, length / Distance(start.Position(), end.Position()) - 1);
  const double reach = record.value("DJDistance", 0.0);
  if (reach <= 0 || !above || !below) return;
  auto& joint = below->Object().Add<DistanceJoint>();
  joint.SetConnectedBody(above);
  joint.SetAnchor(below->Object().ToLocal(end.Position()));
  joint.SetConnectedAnchor(above->Object().ToLocal(start.Position()));
  joint.SetDistance(reach);
  joint.SetMaximumOnly(true);
  rope.torn.Add(&joint, [&joint] { joint.SetEnabled(false); });
}

void AttachToSupports(SceneObject& object, const Json& record) {
  const auto support = [&](const char* positionField, const char* tagField) {
    return FindSupport(object.Root(), Member(record, positionField), Member(record, tagField));
  };
  if (auto* chain = object.Get<ChainBuilder>())
    if (Body* above = support("AttachedObjPosition", "attachedObjectTag")) chain->attachChainTo = above;
  if (auto* rope = object.Get<Rope>())
    TieRope(*rope, support("StartAttachedObjPosition", "StartConnectedObjTag"),
            support("EndAttachedObjPosition", "EndConnectedObjTag"), record);
}

}  // namespace

void ConnectToOtherObjects(SceneObject& object, const Json& record) {
  constexpr int patrols = 2;
  Weld(object, record);
  AttachToSupports(object, record);
  if (record.contains("RopeInfo")) AttachToSupports(*object.Find("rope"), record["RopeInfo"]);
  AttachLooseHinges(object);
  if (record.contains("LeftX") && record.value("LevelState", 0) == patrols) {
    Mark(object, "leftObstacle", record["LeftX"]);
    Mark(object, "rightObstacle", record["RightX"]);
  }
  if (record.value("PosX", 0.0) != 0) Mark(object, "shootPosition", record["PosX"]);
}

void MakeShield(const Json& record, SceneObject& parent) {
  SceneObject* shield = CreateObject("EnemyShield", record.at("TransformInfo"), parent);
  shield->Get<EnemyShield>()->shieldSize = record.value("Size", shield->Get<EnemyShield>()->shieldSize);
  for (const Json& each : RecordsIn(Member(record, "GeneratorsTransforms"))) {
    SceneObject* generator = CreateObject("ShieldGenerator", each, parent);
    generator->Get<ShieldGenerator>()->shieldTransform = shield;
    generator->SetActive(true);
  }
  shield->SetActive(true);
}

}  // namespace quill::Records
