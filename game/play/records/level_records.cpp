#include "game/play/records/level_records.h"

#include "engine/object/fields.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/records/record.h"

namespace quill {

using namespace Records;

COMPONENT(LevelRecords);

void LevelRecords::Describe(Type<LevelRecords>& type) { type.AddFields<&LevelRecords::levelInfo>(); }

void LevelRecords::OnCreate() {
  auto* level = Get<LevelProgression>();
  if (!level || !levelInfo.value("IsInstantiated", false)) return;
  for (std::size_t i = 0; i < level->_stages.size(); ++i) {
    SetStands(level->_stages[i], i);
    if (SceneObject* parent = level->_stages[i].stageParent.Get()) Fill(*parent, i);
  }
  for (const auto& [list, base] : Rules("levelWide").items())
    for (const Json& each : RecordsIn(Member(levelInfo, list)))
      if (SceneObject* object = CreateObject(base, each, Object())) object->SetActive(true);
  PlayerController* player = PlayerDynamicHolder::Player();
  if (const Json& entry = Member(levelInfo, "playerEntryStete"); player && entry.is_number())
    player->entryState = static_cast<PlayerController::EntryState>(entry.get<int>());
}

const Json& LevelRecords::Entry(std::string_view list, std::size_t stage) const {
  static const Json none;
  const Json& stages = Member(levelInfo, list);
  return stage < stages.size() ? stages[stage] : none;
}

// Creates all objects before activating any of them, because records may refer to each other.
void LevelRecords::Fill(SceneObject& parent, std::size_t stage) const {
  std::vector<std::pair<SceneObject*, const Json*>> made;
  for (const std::string& list : NamesOfRecordLists(PlayedLevel::Current()))
    for (const Json& record : RecordsIn(Entry(list, stage)))
      if (SceneObject* object = CreateObject(Rules("kinds").at(list), record, parent))
        made.emplace_back(object, &record);
  for (const auto& [object, record] : made) ConnectToOtherObjects(*object, *record);
  for (const auto& [object, record] : made) object->SetActive(true);
  for (const Json& record : RecordsIn(Entry("Shields", stage))) MakeShield(record, parent);
}

// Converts the world coordinates in the records. A `Stage` stores the postman's position relative to the
// camera, and the pet's position relative to the postman.
void LevelRecords::SetStands(Stage& stage, std::size_t index) const {
  if (const Json& position = Entry("PlayerPositions", index); position.is_array())
    stage.playerStand = ToVec2(position) - stage.FromCamera({});
  if (const Json& position = Entry("PetPositions", index); position.is_array())
    stage.petStand = ToVec2(position) - stage.FromCamera(stage.playerStand);
}

}  // namespace quill
