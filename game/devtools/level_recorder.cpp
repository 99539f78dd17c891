#include "game/devtools/level_recorder.h"

#include <fmt/format.h>

#include <set>
#include <sstream>

#include "game/play/course/record_field.h"
#include "game/play/course/record_text.h"
#include "game/play/level/stage.h"

namespace quill {

namespace {

class LevelRecorder {
 public:
  explicit LevelRecorder(const Json& level) { NoteNames(level); }

  // Leaves in the stage what stays text.
  void Take(Json& stageParent, std::size_t stage);
  void TakeStands(Json& stageText, std::size_t stage);

  Json records{{"IsInstantiated", true}};

 private:
  using Objects = std::vector<Json>;

  // Whatever some path leads over must keep its name.
  void NoteNames(const Json& text);
  bool IsNeeded(const Json& object) const { return named.contains(object.value("name", "")); }

  void Add(const std::string& list, std::size_t stage, const std::string& records, Json record);
  bool TakeObject(Json object, std::size_t stage);
  void TakeShields(Objects& objects, std::size_t stage);

  std::multiset<std::string> named;
};

void LevelRecorder::NoteNames(const Json& text) {
  if (text.is_structured())
    for (const auto& [key, each] : text.items())
      if (key != "name" && key != "base") NoteNames(each);
  if (!text.is_string()) return;
  std::istringstream path(text.get<std::string>());
  for (std::string step; std::getline(path, step, '/');) named.insert(step);
}

void LevelRecorder::Add(const std::string& list, std::size_t stage, const std::string& name, Json record) {
  records[list][stage][name].push_back(std::move(record));
}

// Records know no blocks.
void WriteOutline(Json& object) {
  const Json::json_pointer rock("/fields/Rock"), block = rock / "block";
  if (!object.contains(block)) return;
  const Json corners = object[block];
  object[rock].erase("block");
  for (const auto& [x, y] : {std::pair(0, 1), {2, 1}, {2, 3}, {0, 3}})
    object[rock]["outline"].push_back({{"at", {corners[x], corners[y]}}});
}

bool LevelRecorder::TakeObject(Json object, std::size_t stage) {
  if (IsNeeded(object)) return false;
  WriteOutline(object);
  for (const auto& [list, base] : RecordRules("levelWide").items())
    if (const auto record = RecordText::Record(base, object)) {
      records[list]["TransformList"].push_back(*record);
      return true;
    }
  for (const std::string& list : RecordText::ListsOfLevel()) {
    const Json& kind = RecordText::Kinds().at(list);
    const auto record = RecordText::Record(kind, object);
    if (!record) continue;
    Add(list, stage, kind.is_string() ? "TransformList" : kind["records"].get<std::string>(), *record);
    return true;
  }
  return false;
}

// Where the giant wizard goes is told from his stage.
void MovePositions(const Json& stageParent, Json& object) {
  const Json::json_pointer positions("/fields/GiantWizardController/positions");
  if (!object.contains(positions)) return;
  for (Json& each : object[positions]) {
    const Vec2 place = PointOf(stageParent, ToVec2(each));
    each = {place.x, place.y};
  }
}

void LevelRecorder::Take(Json& stageParent, std::size_t stage) {
  Objects objects;
  for (const auto& [name, child] : Member(stageParent, "children").items()) {
    Json object = child;
    if (stageParent["children"].is_object()) object["name"] = name;
    MoveOutOf(stageParent, object);
    MovePositions(stageParent, object);
    objects.push_back(std::move(object));
  }
  stageParent.erase("at");
  TakeShields(objects, stage);
  std::erase_if(objects, [&](const Json& each) { return TakeObject(each, stage); });
  stageParent["children"] = objects;
}

// A bubble, and the bottles that name it.
void LevelRecorder::TakeShields(Objects& objects, std::size_t stage) {
  const Objects all = objects;
  for (const Json& shield : all) {
    if (Member(shield, "base") != "EnemyShield") continue;
    const std::string name = shield.value("name", "");
    const Json feeds{{"ShieldGenerator", {{"shieldTransform", "../" + name}}}};
    const auto isBottle = [&](const Json& each) {
      return Member(each, "base") == "ShieldGenerator" && Member(each, "fields") == feeds && !IsNeeded(each);
    };
    Json places = Json::array();
    for (const Json& each : all)
      if (isBottle(each)) places.push_back(TransformOf(each));
    const Json size = shield.value(Json::json_pointer("/fields/EnemyShield/shieldSize"), Json());
    if (named.count(name) != places.size() || shield.contains("fields") != !size.is_null()) continue;
    Json record{{"TransformInfo", TransformOf(shield)}};
    if (!size.is_null()) record["Size"] = size;
    record["GeneratorsTransforms"]["TransformList"] = std::move(places);
    Add("Shields", stage, "ShieldInfos", std::move(record));
    std::erase_if(objects, [&](const Json& each) { return each == shield || isBottle(each); });
  }
}

// Stages give them from their camera, records in the world.
void LevelRecorder::TakeStands(Json& stageText, std::size_t stage) {
  const double camera = stageText.value("cameraXPosition", 0.0);
  const auto take = [&](const char* name, const char* list, Vec2 usual) {
    const Vec2 stand = stageText.contains(name) ? ToVec2(stageText[name]) : usual;
    records[list][stage] = {camera + stand.x, stand.y, 0};
    stageText.erase(name);
  };
  take("playerStand", "PlayerPositions", Stage().playerStand);
  take("petStand", "PetPositions", Stage().petStand);
}

}  // namespace

Json WithRecords(Json level) {
  LevelRecorder recorder(level);
  Json& children = level["children"];
  std::size_t number = 0;
  for (Json& stage : level.at(Json::json_pointer("/fields/LevelProgression/_stages"))) {
    recorder.TakeStands(stage, number);
    const std::string name = stage.at("stageParent"), recordsName = fmt::format("Stage {}", number + 1);
    recorder.Take(children[name], number++);
    if (name == recordsName) continue;
    children[recordsName] = std::move(children[name]);
    children.erase(name);
    stage["stageParent"] = recordsName;
  }
  // Records are laid over what the text has brought.
  Json fields = std::move(level["fields"]);
  level.erase("fields");
  fields["LevelRecords"]["levelInfo"] = std::move(recorder.records);
  level["fields"] = std::move(fields);
  return level;
}

}  // namespace quill
