#include "game/play/records/record.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/log.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/terrain/rock.h"
#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/lob_aim.h"
#include "game/play/enemies/marksman.h"
#include "game/play/enemies/soldiers/gretchin_swordsman.h"
#include "game/profile/progress/level_series.h"

namespace quill::Records {

namespace {

// Fields that group several values, such as `launch`, and their types. Records contain these values directly,
// without the field that groups them.
const std::pair<std::string, const TypeInfo&> abilities[]{{"launch", TypeOf<LobAim>()},
                                                          {"cruise", TypeOf<Cruise>()},
                                                          {"marksman", TypeOf<Marksman>()},
                                                          {"throwForce", TypeOf<ThrowAim>()}};

}  // namespace

std::optional<Field> FindField(const SceneObject& object, const std::string& name) {
  const std::vector<Component*> all = object.GetAllInChildren<Component>(true);
  for (const std::string& spelling : {"_" + name, name})
    for (Component* each : all)
      if (each->TypeOfThis().FindField(spelling)) return Field{each, spelling};
  for (Component* each : all)
    for (const auto& [ability, type] : abilities)
      if (each->TypeOfThis().FindField(ability) && type.FindField(name)) return Field{each, ability, name};
  return std::nullopt;
}

bool Set(const SceneObject& object, const std::string& name, const Json& value) {
  const std::optional<Field> field = FindField(object, name);
  if (!field) return false;
  const TypeInfo& type = field->component->TypeOfThis();
  SceneObject& owner = field->component->Object();
  ReadContext context(owner.name, &owner);
  context.object = &owner;
  context.place = type.name + "." + field->name;
  type.FindField(field->name)
      ->read(type.self(field->component), field->part.empty() ? value : Json{{field->part, value}}, context);
  context.RunDeferred();
  return true;
}

namespace {

SceneObject& Child(const SceneObject& object, const std::string& path) {
  if (SceneObject* child = object.Find(path)) return *child;
  throw std::runtime_error("it has no \"" + path + "\"");
}

void Place(SceneObject& object, const Json& transform) {
  if (const Json& at = Member(transform, "Position"); !at.empty()) object.SetPosition(ToVec2(at));
  if (const Json& angles = Member(transform, "EulerAngles"); !angles.empty()) object.SetAngle(angles.at(2));
  if (const Json& scale = Member(transform, "LocalScale"); !scale.empty())
    object.SetLocalScale(ToVec2(scale));
}

// --- Fields that don't map directly to a component's field

void ApplyRecord(SceneObject& object, const Json& record);

void SetKinematic(SceneObject& object, const Json& value) {
  if (value.get<bool>()) object.Get<Body>()->SetKind(BodyType::Kinematic);
}

void CountLinks(SceneObject& object, const Json& value) { Set(object, "links", value.size()); }

const std::map<std::string_view, void (*)(SceneObject& object, const Json& value)> translators{
    {"ChainLinks", CountLinks},
    {"LeftChainLinks", CountLinks},
    {"HeadType",
     [](SceneObject& object, const Json& value) {
       constexpr const char* heads[]{"WreckingBall", "Blade", "SpikedLog"};
       const auto number = value.get<std::size_t>();
       Set(object, "head", heads[number < std::size(heads) ? number : 0]);
     }},
    {"Head",  // position of the chain's end, which gives the chain's angle
     [](SceneObject& object, const Json& value) {
       const Vec2 offset = ToVec2(Member(value, "Position")) - object.Position();
       if (offset != Vec2{}) object.SetAngle(offset.Angle() + 90);
     }},
    {"JellyType",
     [](SceneObject& object, const Json& value) {
       Set(object, "jelly", TemplateOf(Rules("kinds").at("JellyCollections"), {{"JellyType", value}}));
     }},
    {"Type", [](SceneObject&, const Json&) {}},  // a balloon's color, which its template sets already
    {"IsKinematic", SetKinematic},
    {"isHolderKinematic", SetKinematic},
    {"Mass",  // values below 0.1 are placeholders: the template's mass stays
     [](SceneObject& object, const Json& value) {
       if (value.get<double>() >= 0.1) object.Get<Body>()->SetMass(value);
     }},
    {"IsSleeping",
     [](SceneObject& object, const Json& value) {
       if (!Set(object, "isSleeping", value) && value.get<bool>()) Set(object, "idleType", "Sleeping");
     }},
    {"IdleType",  // swordsmen have no sleeping pose, so their numbers start at the second pose
     [](SceneObject& object, const Json& value) {
       const bool isAwake = value.is_number() && object.GetInChildren<GretchinSwordsman>(true);
       Set(object, "idleType", isAwake ? Json(value.get<int>() + 1) : value);
     }},
    {"Accuracy",  // one value for all throws
     [](SceneObject& object, const Json& value) { Set(object, "hitProbabilities", Json::array({value})); }},
    {"IsCubeActive",  // the block on which a sleeping enemy leans
     [](SceneObject& object, const Json& value) {
       SceneObject* block = object.Find("WoodBlock");
       if (block && !value.get<bool>()) block->DestroyNow();
     }},
    {"MissVariantion",  // one value for both directions
     [](SceneObject& object, const Json& value) {
       Set(object, "missVariantionPositive", value);
       Set(object, "missVariantionNegative", -value.get<double>());
     }},
    {"ProfileInPool",  // unknown profiles keep the template's art
     [](SceneObject& object, const Json& value) {
       if (const Json& art = Member(Rules("profiles"), value.dump()); art.is_string())
         Set(object, "art", art);
     }},
    {"SplineCornerModes",  // 0 is a sharp corner
     [](SceneObject& object, const Json& value) {
       std::vector<RockPoint>& outline = object.Get<Rock>()->outline;
       for (std::size_t i = 0; i < std::min(outline.size(), value.size()); ++i)
         outline[i].isSharp = value[i] == 0;
     }},
    {"SortingOrder",  // rock ignores 0 and stays behind everything else
     [](SceneObject& object, const Json& value) {
       if (value != 0 || !object.Get<Rock>()) Set(object, "order", value);
     }},
    {"PixelsPerUnit",
     [](SceneObject& object, const Json& value) {
       if (value.get<double>() > 0) Set(object, "fillDensity", value);
     }},
    {"StartDirection",
     [](SceneObject& object, const Json& value) { Set(object, "startDirection", value == 0 ? 1 : -1); }},
    {"StayPosition",  // relative to the parent
     [](SceneObject& object, const Json& value) {
       Child(object, "stayPosition").SetLocalPosition(ToVec2(Member(value, "Position")));
     }},
    {"FusePoints",
     [](SceneObject& object, const Json& value) { Set(Child(object, "initialFuse"), "points", value); }},
    {"ShootingPointX",
     [](SceneObject& object, const Json& value) {
       Child(object, "shootingPosition").SetPosition({value, 0});
     }},
    {"SpawnPointTransformX",
     [](SceneObject& object, const Json& value) {
       Child(object, "jellySpawnPosition").SetPosition({value, 0});
     }},
    {"RopeInfo", [](SceneObject& object, const Json& value) { ApplyRecord(Child(object, "rope"), value); }},
    {"Geysers",
     [](SceneObject& object, const Json& value) {
       constexpr const char* names[]{"lowGeyser", "lowGeyser2", "highGeyser"};
       for (std::size_t i = 0; i < std::size(names); ++i)
         ApplyRecord(Child(object, names[i]), RecordsIn(value).at(i));
     }},
    {"GeneratorsTransformInfos", [](SceneObject& object, const Json& value) {
       for (std::size_t i = 0; i < value.size(); ++i)
         Place(Child(object, "Bottle " + std::to_string(i + 1)), value[i]);
     }}};

void ApplyField(SceneObject& object, std::string field, const Json& value) {
  if (const auto own = translators.find(field); own != translators.end()) return own->second(object, value);
  const auto named = [&](const char* section) {
    return Member(Rules(section), field).get_ptr<const std::string*>();
  };
  if (const std::string* child = named("places")) return Place(Child(object, *child), value);
  if (const std::string* child = named("switches")) return Child(object, *child).SetActive(value);
  if (const std::string* child = named("areas")) {
    Set(Child(object, *child), "outlines", Json::array({value}));
  } else if (const std::string* name = named("names")) {
    Set(object, *name, value);
  } else if (!Set(object, field, value)) {  // some names keep their capital, such as a fan's "Const"
    field[0] = static_cast<char>(std::tolower(field[0]));
    Set(object, field, value);
  }
}

void ApplyRecord(SceneObject& object, const Json& record) {
  Place(object, Member(record, "TransformInfo"));
  for (const auto& [name, value] : record.items()) try {
      if (name != "TransformInfo") ApplyField(object, name, value);
    } catch (const std::exception& error) {
      Log::Error("The record of a {}: {}: {}", object.name, name, error.what());
    }
}

// --- Parts of an object

void AddCables(SceneObject& object, const std::string& base, const Json& record) {
  if (!record.value("IsPowerDriven", true)) return;
  const Json &places = Member(record, "CableTransforms"), &points = Member(record, "CablePoints"),
             &unbreakable = Member(record, "UnbreakableCables");
  for (std::size_t i = 0; i < places.size(); ++i) {
    SceneObject* cable = Assets::Instantiate(base, {.parent = &object});
    if (!cable) return;
    Place(*cable, places[i]);
    if (i < points.size()) Set(*cable, "points", RecordsIn(points[i]));
    if (i < unbreakable.size()) Set(*cable, "isUnbreakable", unbreakable[i]);
  }
}

// Adds the enemies or things that ride on the object. Only the first kind of rider in the record is used.
void AddRiders(SceneObject& object, const Json& record) {
  for (const auto& [field, list] : Rules("riders").items()) {
    const Json& riders = Member(record, field);
    if (riders.empty()) continue;
    for (const Json& each : riders.is_array() ? riders : Json::array({riders}))
      if (SceneObject* rider = CreateObject(Rules("kinds").at(list.get<std::string>()), each, object))
        rider->SetActive(true);
    return;
  }
}

}  // namespace

bool HasSpecialMeaning(std::string_view field) { return translators.contains(field); }

const Json& Rules(std::string_view section) {
  static const Json rules = ReadJsonFile(AssetsFolder() / "data/level_records.json").value_or(Json::object());
  return Member(rules, section);
}

std::vector<std::string> NamesOfRecordLists(const PlayedLevel& level) {
  auto lists = Rules("everywhere").get<std::vector<std::string>>();
  const auto add = [&](const Json& more) { lists.insert(lists.end(), more.begin(), more.end()); };
  if (level.IsTower())
    add(Rules("tower"));
  else if (level.number > 0 && level.number <= LevelSeries::islands.length)
    add(Rules("seasons").at(level.Season() - 1));
  return lists;
}

const Json& RecordsIn(const Json& collection) {
  static const Json none = Json::array();
  return collection.is_object() && !collection.empty() ? collection.begin().value() : none;
}

std::string TemplateOf(const Json& kind, const Json& record) {
  if (kind.is_string()) return kind;
  const Json &choice = Member(record, kind.value("by", "")), &all = kind.at("templates");
  if (choice.is_string()) return choice;
  const int number = choice.is_number() ? choice.get<int>() - kind.value("first", 0) : 0;
  return all.at(number >= 0 && number < static_cast<int>(all.size()) ? number : 0);
}

SceneObject* CreateObject(const Json& kind, const Json& record, SceneObject& parent) {
  const std::string base = TemplateOf(kind, record);
  SceneObject* object = Assets::Instantiate(base, {.parent = &parent, .active = false});
  if (!object) return nullptr;
  if (kind.is_string())
    Place(*object, record);
  else
    ApplyRecord(*object, record);
  if (kind.is_object() && kind.contains("cable")) AddCables(*object, kind["cable"], record);
  AddRiders(*object, record);
  return object;
}

const Json& Member(const Json& object, std::string_view name) {
  static const Json none;
  const auto found = object.find(name);
  return found == object.end() ? none : *found;
}

Vec2 ToVec2(const Json& position) {
  return position.empty() ? Vec2{} : Vec2{position.at(0).get<double>(), position.at(1).get<double>()};
}

}  // namespace quill::Records
