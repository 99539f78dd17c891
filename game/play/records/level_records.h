// An alternative level format for tools: lists of records by kind and stage. Their objects are created when
// the level loads, in addition to those in the level's file.
//
//   "LevelRecords": { "levelInfo": { "IsInstantiated": true, "Archers": [
//     { "ArcherInfos": [{ "TransformInfo": { "Position": [16, -10, 0] }, "ArcherType": 1, "IdleType": 2 }] }
//   ] } }
#pragma once

#include "engine/data/json.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

struct Stage;

class LevelRecords final : public Component {
 public:
  static void Describe(Type<LevelRecords>& type);

  Json levelInfo;

  void OnCreate() override;  // runs before any component of the level's objects

 private:
  const Json& Entry(std::string_view list, std::size_t stage) const;
  void Fill(SceneObject& parent, std::size_t stage) const;
  void SetStands(Stage& stage, std::size_t index) const;
};

}  // namespace quill
