#include "game/devtools/level_recorder.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <set>
#include <sstream>

#include "engine/assets/assets.h"
#include "engine/data/affine.h"
#include "engine/object/template.h"
#include "game/play/records/record.h"

namespace quill {

using namespace Records;

namespace {

class LevelRecorder {
 public:
  LevelRecorder(const PlayedLevel& which, const Json& level)
      : lists(NamesOfRecordLists(which)), places(level.at("children")) {
    NoteNames(level);
  }

  void Take(Json& stageParent, std::size_t stage);

  Json records{{"IsInstantiated", true}};

 private:
  // Collects all names that occur in object paths. Objects with these names can't be converted, because
  // records don't store names.
  void NoteNames(const Json& text);
  bool TakeObject(const Json& object, const Affine& frame, double turn, std::size_t stage);
  bool NoteFields(const SceneObject& prototype, const Json& fields, Json& record) const;
  bool IsPath(const Json& setting) const;

  std::vector<std::string> lists;
  const Json& places;  // the level's direct children, by name
  std::set<std::string> named;
};

void LevelRecorder::NoteNames(const Json& text) {
  if (text.is_structured())
    for (const auto& [key, each] : text.items())
      if (key != "name" && key != "base") NoteNames(each);
  if (!text.is_string()) return;
  std::istringstream path(text.get<std::string>());
  for (std::string step; std::getline(path, step, '/');) named.insert(step);
}

// The world transform of an object, given its JSON and the transform of its parent.
Json TransformOf(const Json& object, const Affine& frame, double turn) {
  const Vec2 at = frame.Point(ToVec2(Member(object, "at")));
  Json transform{{"Position", {at.x, at.y, 0}}, {"EulerAngles", {0, 0, turn + object.value("turn", 0.0)}}};
  if (const Json& scale = Member(object, "scale"); scale.is_number())
    transform["LocalScale"] = {scale, scale, 1};
  else if (scale.is_array())
    transform["LocalScale"] = {scale[0], scale[1], 1};
  return transform;
}

std::string FieldNameInLevelRecords(std::string field) {
  for (const auto& [title, other] : Rules("names").items())
    if (other == field) return title;
  field[0] = static_cast<char>(std::toupper(field[0]));
  return field;
}

// Whether a setting refers to another object of the level. Records can't contain such references.
bool LevelRecorder::IsPath(const Json& setting) const {
  if (!setting.is_string()) return false;
  const auto path = setting.get<std::string>();
  return places.contains(path.substr(0, path.find('/')));
}

// Copies the fields into the record. Returns false if the record format can't express all of them.
bool LevelRecorder::NoteFields(const SceneObject& prototype, const Json& fields, Json& record) const {
  for (const auto& [component, values] : fields.items())
    for (const auto& [name, value] : values.items()) {
      // Abilities have several settings, other fields one.
      const Json settings = value.is_object() ? value : Json{{name, value}};
      for (const auto& [part, setting] : settings.items()) {
        const auto found = FindField(prototype, part);
        if (!found || found->component->TypeOfThis().name != component || found->name != name) return false;
        const std::string title = FieldNameInLevelRecords(part);
        if (setting.is_object() || IsPath(setting) || (HasSpecialMeaning(title) && title != "IdleType"))
          return false;
        record[title] = setting;
      }
    }
  return true;
}

bool LevelRecorder::TakeObject(const Json& object, const Affine& frame, double turn, std::size_t stage) {
  constexpr std::array known{"name", "base", "at", "turn", "scale", "fields"};
  for (const auto& [key, value] : object.items())
    if (std::ranges::find(known, key) == known.end()) return false;
  if (!object.contains("base") || named.contains(object.value("name", ""))) return false;
  const Json transform = TransformOf(object, frame, turn);
  for (const std::string& list : lists) {
    const Json& kind = Rules("kinds").at(list);
    const Json templates = kind.is_string() ? Json::array({kind}) : kind.at("templates");
    const auto chosen = std::ranges::find(templates, object["base"]);
    if (chosen == templates.end()) continue;
    Json record{{"TransformInfo", transform}};
    if (kind.is_string() ? object.contains("fields")
                         : !NoteFields(Assets::Template(chosen->get<std::string>())->Prototype(),
                                       Member(object, "fields"), record))
      return false;
    if (kind.is_object() && kind.contains("by"))
      record[kind["by"].get<std::string>()] = chosen - templates.begin() + kind.value("first", 0);
    const std::string name = kind.is_string() ? "TransformList" : kind["records"].get<std::string>();
    records[list][stage][name].push_back(kind.is_string() ? transform : record);
    return true;
  }
  return false;
}

void LevelRecorder::Take(Json& stageParent, std::size_t stage) {
  const double turn = stageParent.value("turn", 0.0);
  const Affine frame = Affine::From(ToVec2(Member(stageParent, "at")), turn, {1, 1});
  Json left = Json::array();
  for (const auto& [name, child] : Member(stageParent, "children").items()) {
    Json object = child;
    if (stageParent["children"].is_object()) object["name"] = name;
    if (!TakeObject(object, frame, turn, stage)) left.push_back(std::move(object));
  }
  stageParent["children"] = std::move(left);
}

}  // namespace

Json ConvertToLevelRecords(const PlayedLevel& which, Json level) {
  LevelRecorder recorder(which, level);
  std::size_t number = 0;
  for (const Json& stage : level.at(Json::json_pointer("/fields/LevelProgression/_stages")))
    recorder.Take(level["children"][stage.at("stageParent").get<std::string>()], number++);
  level["fields"]["LevelRecords"]["levelInfo"] = std::move(recorder.records);
  return level;
}

}  // namespace quill
