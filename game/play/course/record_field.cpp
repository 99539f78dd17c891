#include "game/play/course/record_field.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>

#include "engine/assets/folders.h"
#include "engine/data/affine.h"
#include "engine/object/scene_object.h"
#include "engine/object/type.h"
#include "game/play/course/record_text.h"
#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/launch_force.h"
#include "game/play/enemies/marksman.h"

namespace quill {

namespace {

// How somebody aims, throws and flies stands in fields of their own.
struct Ability {
  const char* field;
  const TypeInfo& type;
};
const Ability abilities[]{{"launch", TypeOf<LaunchForce>()},
                          {"cruise", TypeOf<Cruise>()},
                          {"marksman", TypeOf<Marksman>()},
                          {"throwForce", TypeOf<ThrowForce>()}};

std::string FindField(const Component& component, const std::string& name) {
  const TypeInfo& type = component.TypeOfThis();
  std::string lower = name;
  lower[0] = static_cast<char>(std::tolower(name[0]));
  for (const std::string& spelling : {lower, name, "_" + lower})
    if (type.FindField(spelling)) return fmt::format("/fields/{}/{}", type.name, spelling);
  for (const auto& [field, ability] : abilities)
    if (type.FindField(field) && ability.FindField(lower))
      return fmt::format("/fields/{}/{}/{}", type.name, field, lower);
  return "";
}

// Here or below; the nearest counts.
std::string FindField(const SceneObject& prototype, const std::string& name) {
  for (const Component* each : prototype.Components())
    if (std::string place = FindField(*each, name); !place.empty()) return place;
  for (const SceneObject* child : prototype.Children())
    if (const std::string place = FindField(*child, name); !place.empty())
      return fmt::format("/children/{}{}", child->name, place);
  return "";
}

// The same field may belong to several sorts of objects: whether this one has the child or component that it
// is about.
bool Has(const SceneObject& prototype, Json::json_pointer place) {
  std::vector<std::string> words;
  for (; !place.empty(); place.pop_back()) words.insert(words.begin(), place.back());
  const SceneObject* owner = &prototype;
  std::size_t i = 0;
  for (; owner && i + 1 < words.size() && words[i] == "children"; i += 2) owner = owner->Find(words[i + 1]);
  if (!owner || i + 1 >= words.size() || words[i] != "fields") return owner;
  return std::ranges::any_of(owner->Components(),
                             [&](const Component* each) { return each->TypeOfThis().name == words[i + 1]; });
}

Json Renamed(const Json& points, std::initializer_list<std::pair<const char*, const char*>> names) {
  Json renamed = Json::array();
  for (const Json& each : points) {
    Json point = Json::object();
    for (const auto& [from, to] : names)
      if (each.contains(from)) point[to] = each[from];
    renamed.push_back(std::move(point));
  }
  return renamed;
}

}  // namespace

RecordField::RecordField(const SceneObject& prototype, const std::string& name)
    : rule(Member(RecordRules("fields"), name)) {
  const Json& at = rule.is_object() ? rule.at("at") : rule;
  for (const Json& each : at.is_string() ? Json::array({at}) : at)
    if (const Json::json_pointer place(each.get<std::string>()); Has(prototype, place))
      places.push_back(place);
  if (!places.empty()) {
    as = rule.is_object() ? rule.at("as") : "";
    isList = at.is_array() && (as == "place" || as == "record");
  } else if (const std::string own = FindField(prototype, name); !own.empty() && rule != Json::array()) {
    places.emplace_back(own);
  }
}

void RecordField::Write(const Json& value, Json& object) const {
  const std::size_t count = isList ? std::min(places.size(), value.size()) : places.size();
  for (std::size_t i = 0; i < count; ++i) {
    Json text = ToText(isList ? value[i] : value, object);
    if (text.is_null()) continue;
    Json& target = object[places[i]];
    if (text.is_object() && target.is_object())
      target.update(text, true);
    else
      target = std::move(text);
  }
}

Json RecordField::Read(const Json& object) const {
  Json values = Json::array();
  for (const Json::json_pointer& each : places)
    if (object.contains(each)) values.push_back(ToRecord(object.at(each), object));
  if (values.empty()) return nullptr;
  return isList ? values : values[0];
}

Json RecordField::ToText(const Json& value, const Json& object) const {
  if (as == "word") {  // for a number
    const auto number = value.is_boolean() ? std::size_t{value.get<bool>()} : value.get<std::size_t>();
    const Json& words = rule.at("words");
    return number < words.size() ? words[number] : Json();
  }
  if (as == "length") return value.size();
  if (as == "only entry") return Json::array({value});
  if (as == "outline")
    return Renamed(value,
                   {{"Position", "at"}, {"LeftTangent", "leftTangent"}, {"RightTangent", "rightTangent"}});
  if (as == "own place") return Placed({}, value);
  if (as != "place" && as != "x" && as != "record") return value;
  Json child = as == "place" ? Placed({}, value)
               : as == "x"
                   ? Json{{"at", {value, 0}}}
                   : RecordText::Object(RecordText::Kinds().at(rule.at("of").get<std::string>()), value);
  child.erase("base");  // it stands there already
  MoveInto(object, child);
  return child;
}

Json RecordField::ToRecord(const Json& text, const Json& object) const {
  if (as == "word") {
    const Json& words = rule.at("words");
    const auto found = std::ranges::find(words, text);
    return found == words.end() ? Json() : Json(found - words.begin());
  }
  if (as == "length") return Json(text.get<std::size_t>(), Json::object());
  if (as == "only entry") return text.at(0);
  if (as == "outline")
    return Renamed(text,
                   {{"at", "Position"}, {"leftTangent", "LeftTangent"}, {"rightTangent", "RightTangent"}});
  if (as == "own place") return TransformOf(text);
  if (as != "place" && as != "x" && as != "record") return text;
  if (!text.contains("at")) return nullptr;
  Json child = text;
  MoveOutOf(object, child);
  if (as == "place") return TransformOf(child);
  if (as == "x") return child["at"][0];
  const Json& kind = RecordText::Kinds().at(rule.at("of").get<std::string>());
  child["base"] = RecordText::TemplateOf(kind, {});
  return RecordText::Record(kind, child).value_or(nullptr);
}

const Json& RecordRules(std::string_view section) {
  static const Json rules = ReadJsonFile(AssetsFolder() / "data/level_records.json").value_or(Json::object());
  return Member(rules, section);
}

// --- Places

namespace {

Affine FrameOf(const Json& object) {
  const Json &turn = Member(object, "turn"), &scale = Member(object, "scale");
  return Affine::From(ToVec2(Member(object, "at")), turn.is_number() ? turn.get<double>() : 0,
                      scale.empty() ? Vec2{1, 1} : ToVec2(scale));
}

void Put(Json& child, Vec2 at, double turnedBy) {
  constexpr double finest = 1e6;  // what lies below are errors of calculation
  child["at"] = {std::round(at.x * finest) / finest, std::round(at.y * finest) / finest};
  if (child.contains("turn")) child["turn"] = child["turn"].get<double>() + turnedBy;
}

}  // namespace

Json Placed(std::string_view base, const Json& transform) {
  Json object = Json::object();
  if (!base.empty()) object["base"] = base;
  if (const Json& at = Member(transform, "Position"); !at.empty()) object["at"] = {at.at(0), at.at(1)};
  if (const Json& angles = Member(transform, "EulerAngles"); !angles.empty()) object["turn"] = angles.at(2);
  if (const Json& scale = Member(transform, "LocalScale"); !scale.empty())
    object["scale"] = {scale.at(0), scale.at(1)};
  return object;
}

Json TransformOf(const Json& object) {
  Json transform = Json::object();
  if (const Json& at = Member(object, "at"); !at.empty()) transform["Position"] = {at.at(0), at.at(1), 0};
  if (object.contains("turn")) transform["EulerAngles"] = {0, 0, object["turn"]};
  if (const Json& scale = Member(object, "scale"); !scale.empty())
    transform["LocalScale"] = {ToVec2(scale).x, ToVec2(scale).y, 1};
  return transform;
}

void MoveInto(const Json& parent, Json& child) {
  Put(child, FrameOf(parent).InversePoint(ToVec2(Member(child, "at"))), -parent.value("turn", 0.0));
}

void MoveOutOf(const Json& parent, Json& child) {
  Put(child, FrameOf(parent).Point(ToVec2(Member(child, "at"))), parent.value("turn", 0.0));
}

Vec2 PointOf(const Json& object, Vec2 local) { return FrameOf(object).Point(local); }

const Json& Member(const Json& object, std::string_view name) {
  static const Json none;
  const auto found = object.find(name);
  return found == object.end() ? none : *found;
}

Vec2 ToVec2(const Json& numbers) {
  if (numbers.is_number()) return Vec2{1, 1} * numbers.get<double>();
  return numbers.empty() ? Vec2{} : Vec2{numbers.at(0).get<double>(), numbers.at(1).get<double>()};
}

}  // namespace quill
