#include "game/play/course/record_text.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/affine.h"
#include "engine/object/template.h"
#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/launch_force.h"

namespace quill::RecordText {

namespace {

constexpr std::string_view placement = "TransformInfo";

const Json& Rules(std::string_view section) {
  static const Json rules = ReadJsonFile(AssetsFolder() / "data/level_records.json").value_or(Json::object());
  return Member(rules, section);
}

std::string TemplateOf(const Json& kind, const Json& record) {
  if (kind.is_string()) return kind.get<std::string>();
  const Json& choice = Member(record, kind.value("by", ""));
  if (choice.is_string()) return choice.get<std::string>();
  const Json& all = kind.at("templates");
  const std::size_t number = choice.is_number() ? choice.get<std::size_t>() : 0;
  return all.at(number < all.size() ? number : 0).get<std::string>();
}

Affine FrameOf(const Json& object) {
  const Json &turn = Member(object, "turn"), &scale = Member(object, "scale");
  return Affine::From(ToVec2(Member(object, "at")), turn.is_number() ? turn.get<double>() : 0,
                      scale.empty() ? Vec2{1, 1} : ToVec2(scale));
}

// Records tell places in the world, children are written from their parent.
void MoveInto(const Json& parent, Json& child) {
  const Vec2 at = FrameOf(parent).InversePoint(ToVec2(Member(child, "at")));
  child["at"] = {at.x, at.y};
  if (child.contains("turn")) child["turn"] = child["turn"].get<double>() - parent.value("turn", 0.0);
}

// "Triggers/HoleChecker/active", "Body.mass", "FlyArea/place", or "PolygonCollider.outlines[]" for a list of
// one.
void Write(Json& object, std::string_view path, Json value) {
  Json* target = &object;
  for (std::size_t slash; (slash = path.find('/')) != path.npos; path.remove_prefix(slash + 1))
    target = &(*target)["children"][std::string(path.substr(0, slash))];
  if (path == "place") {
    Json placed = Placed({}, value);
    MoveInto(object, placed);
    return target->update(placed);
  }
  if (path.ends_with("[]")) {
    path.remove_suffix(2);
    value = Json::array({std::move(value)});
  }
  const std::size_t dot = path.find('.');
  if (dot != path.npos) target = &(*target)["fields"][std::string(path.substr(0, dot))];
  (*target)[std::string(path.substr(dot == path.npos ? 0 : dot + 1))] = std::move(value);
}

// Writes the field wherever a component below has one of that name; the nearest counts.
bool WriteField(Json& object, const SceneObject& prototype, const std::string& name, const Json& value) {
  // How somebody shoots and flies stands in fields of their own.
  struct Ability {
    const char* field;
    const TypeInfo& type;
  };
  static const Ability abilities[]{{"launch", TypeOf<LaunchForce>()}, {"cruise", TypeOf<Cruise>()}};
  std::string lower = name;
  lower[0] = static_cast<char>(std::tolower(name[0]));
  for (Component* each : prototype.Components()) {
    const TypeInfo& type = each->TypeOfThis();
    for (const std::string& spelling : {lower, name, "_" + lower}) {
      if (!type.FindField(spelling)) continue;
      object["fields"][type.name][spelling] = value;
      return true;
    }
    for (const auto& [field, ability] : abilities) {
      if (!type.FindField(field) || !ability.FindField(lower)) continue;
      object["fields"][type.name][field][lower] = value;
      return true;
    }
  }
  for (const SceneObject* child : prototype.Children()) {
    Json below = Json::object();
    if (!WriteField(below, *child, name, value)) continue;
    object["children"][child->name].update(below, true);
    return true;
  }
  return false;
}

// Whether such a child or component exists: the same field may belong to several sorts of objects.
bool Has(const SceneObject& prototype, std::string_view path) {
  const std::size_t slash = path.rfind('/'), dot = path.find('.');
  const SceneObject* owner = slash == path.npos ? &prototype : prototype.Find(path.substr(0, slash));
  if (!owner || dot == path.npos) return owner;
  const std::string_view component = path.substr(slash + 1, dot - slash - 1);
  return std::ranges::any_of(owner->Components(),
                             [&](const Component* each) { return each->TypeOfThis().name == component; });
}

// Some fields have another name here, or a word for each number.
void Set(Json& object, const SceneObject& prototype, const std::string& name, const Json& value) {
  if (name == "Mass" && value == 0) return;  // it was not measured
  const Json& rule = Member(Rules("fields"), name);
  if (rule.empty()) {
    WriteField(object, prototype, name, value);
    return;
  }
  const auto path = (rule.is_string() ? rule : rule.at("field")).get<std::string>();
  if (const std::size_t number = path.find('#'); number != path.npos) {
    for (std::size_t i = 0; i < value.size(); ++i)
      Write(object, std::string(path).replace(number, 1, std::to_string(i + 1)), value[i]);
    return;
  }
  if (!Has(prototype, path)) return;
  if (rule.contains("counts")) return Write(object, path, value.size());
  if (rule.is_string()) return Write(object, path, value);
  const Json& words = rule.at("words");
  const auto number = value.is_boolean() ? std::size_t{value.get<bool>()} : value.get<std::size_t>();
  if (number < words.size() && !words[number].is_null()) Write(object, path, words[number]);
}

void AddChild(Json& object, std::string_view name, Json child) {
  MoveInto(object, child);
  Json& children = object["children"];
  children[fmt::format("{} {}", name, children.size() + 1)] = std::move(child);
}

void AddCables(Json& object, const std::string& base, const Json& record) {
  if (!record.value("IsPowerDriven", true)) return;
  const Json &places = Member(record, "CableTransforms"), &points = Member(record, "CablePoints");
  for (std::size_t i = 0; i < places.size(); ++i) {
    Json cable = Placed(base, places[i]);
    if (i < points.size()) cable["fields"]["EdgeCollider"]["points"] = RecordsOf(points[i]);
    AddChild(object, "Cable", std::move(cable));
  }
}

// Who and what rides on it; a raft carries one sort only.
void AddRiders(Json& object, const Json& record) {
  for (const auto& [field, list] : Rules("riders").items()) {
    const Json& riders = Member(record, field);
    if (riders.empty()) continue;
    const Json& kind = Kinds().at(list.get<std::string>());
    for (const Json& each : riders.is_array() ? riders : Json::array({riders}))
      AddChild(object, "Rider", Object(kind, each));
    return;
  }
}

Json Outline(const Json& spline) {
  Json outline = Json::array();
  for (const Json& each : spline) {
    Json point{{"at", each.at("Position")}};
    if (each.contains("LeftTangent")) point["leftTangent"] = each["LeftTangent"];
    if (each.contains("RightTangent")) point["rightTangent"] = each["RightTangent"];
    outline.push_back(std::move(point));
  }
  return outline;
}

}  // namespace

const Json& Kinds() { return Rules("kinds"); }

const Json& Member(const Json& object, std::string_view name) {
  static const Json none;
  const auto found = object.find(name);
  return found == object.end() ? none : *found;
}

const Json& RecordsOf(const Json& collection) {
  static const Json none = Json::array();
  return collection.is_object() && !collection.empty() ? collection.begin().value() : none;
}

Vec2 ToVec2(const Json& numbers) {
  return numbers.empty() ? Vec2{} : Vec2{numbers.at(0).get<double>(), numbers.at(1).get<double>()};
}

Vec2 PointOf(const Json& object, Vec2 local) { return FrameOf(object).Point(local); }

Json Placed(std::string_view base, const Json& transform) {
  Json object = Json::object();
  if (!base.empty()) object["base"] = base;
  if (const auto at = transform.find("Position"); at != transform.end())
    object["at"] = {at->at(0), at->at(1)};
  if (const auto angles = transform.find("EulerAngles"); angles != transform.end())
    object["turn"] = angles->at(2);
  if (const auto scale = transform.find("LocalScale"); scale != transform.end())
    object["scale"] = {scale->at(0), scale->at(1)};
  return object;
}

Json Object(const Json& kind, const Json& record) {
  const bool isPlacement = !record.contains(placement);
  const std::string base = TemplateOf(kind, record);
  Json object = Placed(base, isPlacement ? record : record.at(placement));
  const Template* original = isPlacement ? nullptr : Assets::Template(base);
  if (!original) return object;
  for (const auto& [name, value] : record.items())
    if (name == "Spline")
      object["fields"]["Rock"]["outline"] = Outline(value);
    else if (name != placement)
      Set(object, original->Prototype(), name, value);
  if (kind.is_object() && kind.contains("cable")) AddCables(object, kind["cable"], record);
  AddRiders(object, record);
  return object;
}

}  // namespace quill::RecordText
