#include "game/play/course/level_records.h"

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/object/fields.h"
#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/launch_force.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(LevelRecords);

namespace {

constexpr std::string_view placement = "TransformInfo";

const Json& Kinds() {
  static const Json kinds = ReadJsonFile(AssetsFolder() / "data/level_records.json").value_or(Json::object());
  return kinds;
}

const Json& Member(const Json& object, std::string_view name) {
  static const Json none;
  const auto found = object.find(name);
  return found == object.end() ? none : *found;
}

// The only list of a collection, whatever it is called.
const Json& RecordsOf(const Json& collection) {
  static const Json none = Json::array();
  return collection.is_object() && !collection.empty() ? collection.begin().value() : none;
}

Json Placed(const std::string& base, const Json& transform) {
  Json object{{"base", base}};
  if (const auto at = transform.find("Position"); at != transform.end())
    object["at"] = {at->at(0), at->at(1)};
  if (const auto angles = transform.find("EulerAngles"); angles != transform.end())
    object["turn"] = angles->at(2);
  if (const auto scale = transform.find("LocalScale"); scale != transform.end())
    object["scale"] = {scale->at(0), scale->at(1)};
  return object;
}

std::string TemplateOf(const Json& kind, const Json& record) {
  if (kind.is_string()) return kind.get<std::string>();
  const Json& all = kind.at("templates");
  const std::size_t choice = record.value(kind.at("by").get<std::string>(), std::size_t{0});
  return all.at(choice < all.size() ? choice : 0).get<std::string>();
}

// Writes the field wherever a component below has one of that name; the nearest counts.
void SetField(Json& object, const SceneObject& prototype, std::string name, const Json& value) {
  // How somebody shoots and flies stands in fields of their own.
  struct Ability {
    const char* field;
    const TypeInfo& type;
  };
  static const Ability abilities[]{{"launch", TypeOf<LaunchForce>()}, {"cruise", TypeOf<Cruise>()}};
  name[0] = static_cast<char>(std::tolower(name[0]));
  for (Component* each : prototype.Components()) {
    const TypeInfo& type = each->TypeOfThis();
    if (type.FindField(name)) {
      object["fields"][type.name][name] = value;
      return;
    }
    for (const auto& [field, record] : abilities) {
      if (!type.FindField(field) || !record.FindField(name)) continue;
      object["fields"][type.name][field][name] = value;
      return;
    }
  }
  for (const SceneObject* child : prototype.Children()) {
    Json below = Json::object();
    SetField(below, *child, name, value);
    if (below.empty()) continue;
    object["children"][child->name].update(below, true);
    return;
  }
}

Json Restored(const Json& kind, const Json& record) {
  const bool isPlacement = !record.contains(placement);
  const std::string base = TemplateOf(kind, record);
  Json object = Placed(base, isPlacement ? record : record.at(placement));
  const Template* original = isPlacement ? nullptr : Assets::Template(base);
  if (!original) return object;
  for (const auto& [name, value] : record.items())
    if (name != placement) SetField(object, original->Prototype(), name, value);
  return object;
}

// A bubble, and the bottles that feed it.
void AddShield(Json& objects, const Json& record) {
  const std::string name = "Shield " + std::to_string(objects.size());
  Json shield = Placed("EnemyShield", record.at(placement));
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
    for (const auto& [list, kind] : Kinds().items())
      for (const Json& record : RecordsOf(Entry(levelInfo, list, stage)))
        objects.push_back(Restored(kind, record));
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
