#include "game/play/course/level_records.h"

#include <fmt/format.h>

#include <optional>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/object/template.h"
#include "game/play/course/record_text.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(LevelRecords);

namespace {

using RecordText::Member, RecordText::Placed, RecordText::PointOf, RecordText::RecordsOf, RecordText::ToVec2;

// The path to an object of the stage from another one.
std::string PathTo(Json& objects, std::size_t which) {
  Json& object = objects[which];
  if (!object.contains("name")) object["name"] = fmt::format("Support {}", which + 1);
  return "../" + object["name"].get<std::string>();
}

// Chains and ropes tell the place and the tag of what they hang on.
Json FindSupport(Json& objects, const Json& place, const Json& tag) {
  constexpr double near = 0.2;
  if (place.empty() || !tag.is_string()) return nullptr;
  for (std::size_t i = 0; i < objects.size(); ++i) {
    if (Distance(PointOf(objects[i], {}), ToVec2(place)) >= near) continue;
    const Template* original = Assets::Template(objects[i].value("base", ""));
    if (original && original->Prototype().tag == tag.get<std::string>()) return PathTo(objects, i);
  }
  return nullptr;
}

// Metal is welded to the piece of the right kind whose anchor lies nearest to its own.
void Weld(Json& objects, std::size_t piece, const Json& record) {
  if (!record.value("IsConnected", false) || !record.contains("MetalTypeOfConnectedRB")) return;
  const Json &anchor = Member(record, "JointAnchor"),
             &partnersAnchor = Member(record, "JointConnectedAnchor");
  const Vec2 weld = PointOf(objects[piece], ToVec2(anchor));
  std::optional<std::size_t> partner;
  const auto gap = [&](std::size_t i) { return Distance(PointOf(objects[i], ToVec2(partnersAnchor)), weld); };
  for (std::size_t i = 0; i < objects.size(); ++i)
    if (i != piece && Member(objects[i], "base") == Member(record, "MetalTypeOfConnectedRB") &&
        (!partner || gap(i) < gap(*partner)))
      partner = i;
  if (!partner) return;
  const std::string path = PathTo(objects, *partner);
  objects[piece]["fields"]["FixedJoint"] = {
      {"connectedBody", path}, {"anchor", anchor}, {"connectedAnchor", partnersAnchor}};
  objects[piece]["fields"]["DestructibleConnection"] = Json::object();
}

// Where somebody turns or stops is an object of its own.
void Mark(Json& objects, std::size_t which, const char* component, const char* field, const Json& x) {
  objects.push_back({{"name", fmt::format("{} {}", field, which + 1)}, {"at", {x, 0}}});
  objects[which]["fields"][component][field] = PathTo(objects, objects.size() - 1);
}

void Tie(Json& objects, std::size_t which, const Json& record) {
  Weld(objects, which, record);
  constexpr int patrols = 2;
  if (record.contains("LeftX") && record.value("LevelState", 0) == patrols) {
    Mark(objects, which, "ZombieWalker", "leftObstacle", record["LeftX"]);
    Mark(objects, which, "ZombieWalker", "rightObstacle", record["RightX"]);
  }
  if (record.value("PosX", 0.0) != 0)
    Mark(objects, which, "ZombieCannoneer", "shootPosition", record["PosX"]);
  struct End {
    const char *place, *tag, *component, *field;
  };
  for (const End& end : {End{"AttachedObjPosition", "attachedObjectTag", "ChainBuilder", "attachChainTo"},
                         End{"StartAttachedObjPosition", "StartConnectedObjTag", "Rope", "tiedAbove"},
                         End{"EndAttachedObjPosition", "EndConnectedObjTag", "Rope", "tiedBelow"}})
    if (const Json support = FindSupport(objects, Member(record, end.place), Member(record, end.tag));
        !support.is_null())
      objects[which]["fields"][end.component][end.field] = support;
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

const Json& Entry(const Json& lists, std::string_view name, std::size_t stage) {
  static const Json none;
  const Json& list = Member(lists, name);
  return stage < list.size() ? list[stage] : none;
}

}  // namespace

void LevelRecords::Describe(Type<LevelRecords>& type) {
  type.Field("levelInfo", &LevelRecords::levelInfo);
  type.Furnish(&LevelRecords::Objects);
}

Json LevelRecords::Objects() {
  Json level = Json::object();
  if (!levelInfo.value("IsInstantiated", false)) return level;
  std::size_t stages = 0;
  for (const auto& [name, list] : levelInfo.items())
    if (list.is_array()) stages = std::max(stages, list.size());
  for (std::size_t stage = 0; stage < stages; ++stage) {
    Json objects = Json::array();
    std::vector<const Json*> records;
    for (const auto& [list, kind] : RecordText::Kinds().items())
      for (const Json& record : RecordsOf(Entry(levelInfo, list, stage))) {
        objects.push_back(RecordText::Object(kind, record));
        records.push_back(&record);
      }
    for (std::size_t i = 0; i < records.size(); ++i) Tie(objects, i, *records[i]);
    for (const Json& record : RecordsOf(Entry(levelInfo, "Shields", stage))) AddShield(objects, record);
    level["Stage " + std::to_string(stage + 1)]["children"] = std::move(objects);
  }
  for (const auto& [list, base] : {std::pair("Stars", "LevelStar"), {"Keys", "LevelKey"}}) {
    int number = 0;
    for (const Json& each : RecordsOf(Member(levelInfo, list)))
      level[fmt::format("{} {}", base, ++number)] = Placed(base, each);
  }
  return level;
}

// Records give the stands in the world, stages from their camera.
void LevelRecords::OnCreate() {
  auto* level = Get<LevelProgression>();
  if (!level || !levelInfo.value("IsInstantiated", false)) return;
  for (std::size_t i = 0; i < level->_stages.size(); ++i) {
    Stage& stage = level->_stages[i];
    const auto fromCamera = [&](const char* list, Vec2& stand) {
      if (const Json& place = Entry(levelInfo, list, i); place.is_array())
        stand = Vec2{place.at(0).get<double>() - stage.cameraXPosition, place.at(1).get<double>()};
    };
    fromCamera("PlayerPositions", stage.playerStand);
    fromCamera("PetPositions", stage.petStand);
  }
}

}  // namespace quill
