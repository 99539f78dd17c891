#include "game/play/course/record_text.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>

#include "engine/assets/assets.h"
#include "engine/object/template.h"
#include "game/play/course/record_field.h"
#include "game/profile/progress/ladder.h"

namespace quill::RecordText {

namespace {

constexpr std::string_view placement = "TransformInfo";
constexpr double leastMass = 0.1;

// --- What belongs to an object: its cables, and who or what rides on it. A raft carries one sort only.

void AddChild(Json& object, std::string_view name, Json child) {
  MoveInto(object, child);
  Json& children = object["children"];
  children[fmt::format("{} {}", name, children.size() + 1)] = std::move(child);
}

void AddCables(Json& object, const std::string& base, const Json& record) {
  if (!record.value("IsPowerDriven", true)) return;
  const Json &places = Member(record, "CableTransforms"), &points = Member(record, "CablePoints"),
             &unbreakable = Member(record, "UnbreakableCables");
  for (std::size_t i = 0; i < places.size(); ++i) {
    Json cable = Placed(base, places[i]);
    if (i < points.size()) cable["fields"]["EdgeCollider"]["points"] = RecordsOf(points[i]);
    if (i < unbreakable.size() && unbreakable[i].get<bool>())
      cable["fields"]["Cable"]["isUnbreakable"] = true;
    AddChild(object, "Cable", std::move(cable));
  }
}

void AddRiders(Json& object, const Json& record) {
  for (const auto& [field, list] : RecordRules("riders").items()) {
    const Json& riders = Member(record, field);
    if (riders.empty()) continue;
    const Json& kind = Kinds().at(list.get<std::string>());
    for (const Json& each : riders.is_array() ? riders : Json::array({riders}))
      AddChild(object, "Rider", Object(kind, each));
    return;
  }
}

void NoteCable(const Json& cable, Json& record) {
  record["CableTransforms"].push_back(TransformOf(cable));
  const Json::json_pointer points("/fields/EdgeCollider/points"), unbreakable("/fields/Cable/isUnbreakable");
  record["CablePoints"].push_back({{"Vector2Array", cable.value(points, Json::array())}});
  record["UnbreakableCables"].push_back(cable.value(unbreakable, false));
}

void NoteRider(const Json& rider, Json& record) {
  for (const auto& [field, list] : RecordRules("riders").items())
    if (const auto found = Record(Kinds().at(list.get<std::string>()), rider)) {
      if (field.ends_with('s'))
        record[field].push_back(*found);
      else
        record[field] = *found;
      return;
    }
}

// What else the text says of components stands in the record under the same names.
void NoteOthers(const Json& fields, const Json& told, Json& record) {
  for (const auto& [name, value] : fields.items())
    if (value.is_object()) {
      NoteOthers(value, Member(told, name), record);
    } else if (Member(told, name) != value) {
      std::string title = name.substr(name[0] == '_');
      title[0] = static_cast<char>(std::toupper(title[0]));
      record[title] = value;
    }
}

void NoteSettings(const Json& kind, const Json& object, Json& record) {
  const SceneObject& prototype = Assets::Template(object["base"].get<std::string>())->Prototype();
  for (const Json& name : Member(kind, "fields"))
    if (Json value = RecordField(prototype, name).Read(object); !value.is_null())
      record[name.get<std::string>()] = std::move(value);
  const Json& children = Member(object, "children");
  for (Json child : children) {
    if (!child.contains("base")) continue;
    MoveOutOf(object, child);
    if (child["base"] == Member(kind, "cable"))
      NoteCable(child, record);
    else
      NoteRider(child, record);
  }
  const Json told = Object(kind, record);
  NoteOthers(Member(object, "fields"), Member(told, "fields"), record);
  for (const auto& [name, child] : children.items())
    if (!child.contains("base"))
      NoteOthers(Member(child, "fields"), Member(Member(Member(told, "children"), name), "fields"), record);
}

// Without names, and without the order in which people write things down.
nlohmann::json Essence(const Json& object) {
  nlohmann::json essence = object;
  essence.erase("name");
  if (ToVec2(Member(object, "at")) == Vec2{}) essence.erase("at");
  if (object.contains("scale")) essence["scale"] = Placed({}, TransformOf(object))["scale"];
  if (!object.contains("children")) return essence;
  nlohmann::json added = nlohmann::json::array(), changed = nlohmann::json::object();
  for (const auto& [name, child] : object["children"].items())
    if (child.is_null())
      changed[name] = nullptr;
    else if (child.contains("base"))
      added.push_back(Essence(child));
    else
      changed[name] = Essence(child);
  essence["children"] = {added, changed};
  return essence;
}

}  // namespace

const Json& Kinds() { return RecordRules("kinds"); }

std::vector<std::string> ListsOfLevel() {
  auto lists = RecordRules("everywhere").get<std::vector<std::string>>();
  const auto add = [&](const Json& more) { lists.insert(lists.end(), more.begin(), more.end()); };
  const Played& played = Played::Now();
  if (played.IsTower())
    add(RecordRules("tower"));
  else if (played.number > 0 && played.number <= Ladder::islands.length)
    add(RecordRules("seasons").at(played.Season() - 1));
  return lists;
}

std::string TemplateOf(const Json& kind, const Json& choice) {
  if (kind.is_string()) return kind.get<std::string>();
  if (choice.is_string()) return choice.get<std::string>();
  const Json& all = kind.at("templates");
  const int number = choice.is_number() ? choice.get<int>() - kind.value("first", 0) : 0;
  return all.at(number >= 0 && number < static_cast<int>(all.size()) ? number : 0).get<std::string>();
}

const Json& RecordsOf(const Json& collection) {
  static const Json none = Json::array();
  return collection.is_object() && !collection.empty() ? collection.begin().value() : none;
}

Json Object(const Json& kind, const Json& record) {
  const bool isPlacement = !record.contains(placement);
  const std::string by = kind.is_object() ? kind.value("by", "") : "";
  const std::string base = TemplateOf(kind, Member(record, by));
  Json object = Placed(base, isPlacement ? record : record.at(placement));
  const Template* original = isPlacement ? nullptr : Assets::Template(base);
  if (!original) return object;
  for (const auto& [name, value] : record.items()) {
    const bool wasNotMeasured = name == "Mass" && value.get<double>() < leastMass;
    const bool onlyChooses = name == by && !std::ranges::count(Member(kind, "fields"), Json(name));
    if (name != placement && !wasNotMeasured && !onlyChooses)
      RecordField(original->Prototype(), name).Write(value, object);
  }
  if (kind.is_object() && kind.contains("cable")) AddCables(object, kind["cable"], record);
  AddRiders(object, record);
  return object;
}

std::optional<Json> Record(const Json& kind, const Json& object) {
  const Json templates = kind.is_string() ? Json::array({kind}) : kind.at("templates");
  const auto chosen = std::ranges::find(templates, Member(object, "base"));
  if (chosen == templates.end()) return std::nullopt;
  Json record = TransformOf(object);
  if (kind.is_object()) {
    record = {{placement, record}};
    if (kind.contains("by"))
      record[kind["by"].get<std::string>()] = chosen - templates.begin() + kind.value("first", 0);
    NoteSettings(kind, object, record);
  }
  const bool tellsAll = Essence(Object(kind, record)) == Essence(object);
  return tellsAll ? std::optional(std::move(record)) : std::nullopt;
}

}  // namespace quill::RecordText
