#include "game/play/course/level_records.h"

#include <fmt/format.h>

#include <optional>

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/destructible_sprite.h"
#include "game/play/course/record_field.h"
#include "game/play/course/record_text.h"
#include "game/play/devices/ropes/chain_builder.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/structures/rope.h"

namespace quill {

COMPONENT(LevelRecords);

namespace {

using RecordText::RecordsOf;

const Json& Entry(const Json& lists, std::string_view name, std::size_t stage) {
  static const Json none;
  const Json& list = Member(lists, name);
  return stage < list.size() ? list[stage] : none;
}

std::string StageName(std::size_t stage) { return fmt::format("Stage {}", stage + 1); }

std::string PathTo(const Json& object) { return "../" + object.at("name").get<std::string>(); }

// Metal is welded to the piece of the right kind whose anchor lies nearest to its own.
void Weld(Json& objects, std::size_t piece, const Json& record) {
  if (!record.value("IsConnected", false) || !record.contains("MetalTypeOfConnectedRB")) return;
  const std::string kind =
      RecordText::TemplateOf(RecordText::Kinds().at("Metals"), record["MetalTypeOfConnectedRB"]);
  const Json &anchor = Member(record, "JointAnchor"),
             &partnersAnchor = Member(record, "JointConnectedAnchor");
  const Vec2 weld = PointOf(objects[piece], ToVec2(anchor));
  std::optional<std::size_t> partner;
  const auto gap = [&](std::size_t i) { return Distance(PointOf(objects[i], ToVec2(partnersAnchor)), weld); };
  for (std::size_t i = 0; i < objects.size(); ++i)
    if (i != piece && Member(objects[i], "base") == kind && (!partner || gap(i) < gap(*partner))) partner = i;
  if (!partner) return;
  objects[piece]["fields"]["FixedJoint"] = {
      {"connectedBody", PathTo(objects[*partner])}, {"anchor", anchor}, {"connectedAnchor", partnersAnchor}};
  objects[piece]["fields"]["DestructibleConnection"] = Json::object();
}

// Where somebody turns or stops is an object of its own.
void Mark(Json& objects, std::size_t which, const char* component, const char* field, const Json& x) {
  objects.push_back({{"name", fmt::format("{} {}", field, which + 1)}, {"at", {x, 0}}});
  objects[which]["fields"][component][field] = PathTo(objects.back());
}

void Tie(Json& objects, std::size_t which, const Json& record) {
  Weld(objects, which, record);
  constexpr int patrols = 2;
  if (record.contains("LeftX") && Member(record, "LevelState") == patrols) {
    Mark(objects, which, "ZombieWalker", "leftObstacle", record["LeftX"]);
    Mark(objects, which, "ZombieWalker", "rightObstacle", record["RightX"]);
  }
  if (record.value("PosX", 0.0) != 0)
    Mark(objects, which, "ZombieCannoneer", "shootPosition", record["PosX"]);
}

// A bubble, and the bottles that feed it.
void AddShield(Json& objects, const Json& record) {
  const std::string name = "Shield " + std::to_string(objects.size());
  Json shield = Placed("EnemyShield", record.at("TransformInfo"));
  shield["name"] = name;
  if (record.contains("Size")) shield["fields"]["EnemyShield"]["shieldSize"] = record["Size"];
  objects.push_back(std::move(shield));
  for (const Json& each : RecordsOf(Member(record, "GeneratorsTransforms"))) {
    Json generator = Placed("ShieldGenerator", each);
    generator["fields"]["ShieldGenerator"]["shieldTransform"] = "../" + name;
    objects.push_back(std::move(generator));
  }
}

// Chains and ropes tell the place and the tag of the body that they hang on. It may also stand in the level's
// text.
Body* FindSupport(const Json& place, const Json& tag) {
  constexpr double near = 0.2;
  const auto wanted = tag.is_string() ? Tag::Find(tag.get_ref<const std::string&>()) : std::nullopt;
  if (place.empty() || !wanted) return nullptr;
  for (SceneObject* each : World::FindTagged(*wanted))
    if (Distance(each->Position(), ToVec2(place)) < near)
      if (Body* body = each->Get<Body>()) return body;
  return nullptr;
}

void Hang(SceneObject& object, const Json& record) {
  if (auto* chain = object.Get<ChainBuilder>())
    if (Body* support =
            FindSupport(Member(record, "AttachedObjPosition"), Member(record, "attachedObjectTag")))
      chain->attachChainTo = support;
  if (auto* rope = object.Get<Rope>()) {
    if (Body* above =
            FindSupport(Member(record, "StartAttachedObjPosition"), Member(record, "StartConnectedObjTag")))
      rope->tiedAbove = above->Object();
    if (Body* below =
            FindSupport(Member(record, "EndAttachedObjPosition"), Member(record, "EndConnectedObjTag")))
      rope->tiedBelow = below->Object();
  }
  if (record.contains("RopeInfo")) Hang(*object.Find("rope"), record["RopeInfo"]);
}

// Lanterns and the like hang on the metal in which their topmost hinge is.
void HangOthersOn(SceneObject& piece) {
  const auto* look = piece.Get<SpriteRenderer>();
  if (!look || !piece.Get<DestructibleSprite>()) return;
  for (HingeJoint* each : piece.Parent()->GetAllInChildren<HingeJoint>(true))
    if (!each->ConnectedBody() &&
        look->LocalBounds().Contains(piece.ToLocal(each->Object().ToWorld(each->Anchor()))))
      each->SetConnectedBody(piece.Get<Body>());
}

}  // namespace

void LevelRecords::Describe(Type<LevelRecords>& type) {
  type.Fields<&LevelRecords::levelInfo>();
  type.Furnish(&LevelRecords::Objects);
}

template <class Function>
void LevelRecords::ForEachRecord(std::size_t stage, Function call) const {
  for (const std::string& list : RecordText::ListsOfLevel()) {
    const Json& records = RecordsOf(Entry(levelInfo, list, stage));
    for (std::size_t i = 0; i < records.size(); ++i)
      call(fmt::format("{} {}", list, i + 1), RecordText::Kinds().at(list), records[i]);
  }
}

std::size_t LevelRecords::Stages() const {
  std::size_t stages = 0;
  for (const auto& [name, list] : levelInfo.items())
    if (list.is_array()) stages = std::max(stages, list.size());
  return stages;
}

Json LevelRecords::Objects() {
  Json level = Json::object();
  if (!levelInfo.value("IsInstantiated", false)) return level;
  for (std::size_t stage = 0; stage < Stages(); ++stage) {
    Json objects = Json::array();
    std::vector<const Json*> records;
    ForEachRecord(stage, [&](const std::string& name, const Json& kind, const Json& record) {
      objects.push_back(RecordText::Object(kind, record));
      objects.back()["name"] = name;
      records.push_back(&record);
    });
    for (std::size_t i = 0; i < records.size(); ++i) Tie(objects, i, *records[i]);
    for (const Json& record : RecordsOf(Entry(levelInfo, "Shields", stage))) AddShield(objects, record);
    level[StageName(stage)]["children"] = std::move(objects);
  }
  for (const auto& [list, base] : RecordRules("levelWide").items()) {
    int number = 0;
    for (const Json& each : RecordsOf(Member(levelInfo, list)))
      level[fmt::format("{} {}", list, ++number)] = Placed(base.get<std::string>(), each);
  }
  return level;
}

// Runs before anything in the level does.
void LevelRecords::OnCreate() {
  if (!levelInfo.value("IsInstantiated", false)) return;
  if (auto* level = Get<LevelProgression>()) PlaceStands(level->_stages);
  for (std::size_t stage = 0; stage < Stages(); ++stage)
    ForEachRecord(stage, [&](const std::string& name, const Json&, const Json& record) {
      SceneObject* object = Object().Find(StageName(stage) + "/" + name);
      if (!object) return;  // the level was read under another number
      Hang(*object, record);
      HangOthersOn(*object);
    });
  PlayerController* player = PlayerDynamicHolder::Player();
  if (const Json& entry = Member(levelInfo, "playerEntryStete"); player && entry.is_number())
    player->entryState = static_cast<PlayerController::EntryState>(entry.get<int>());
}

// Records give the stands in the world, stages from their camera.
void LevelRecords::PlaceStands(std::vector<Stage>& stages) const {
  for (std::size_t i = 0; i < stages.size(); ++i) {
    const auto fromCamera = [&](const char* list, Vec2& stand) {
      if (const Json& place = Entry(levelInfo, list, i); place.is_array())
        stand = ToVec2(place) - Vec2{stages[i].cameraXPosition, 0};
    };
    fromCamera("PlayerPositions", stages[i].playerStand);
    fromCamera("PetPositions", stages[i].petStand);
  }
}

}  // namespace quill
