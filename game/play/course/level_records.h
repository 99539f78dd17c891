// The second way to write a level, for tools: lists of records by kind and stage, with the fields of the
// components that they set. While the level's file is read they become what people write there by hand.
//
//   "LevelRecords": { "levelInfo": { "IsInstantiated": true, "Archers": [
//     { "ArcherInfos": [{ "TransformInfo": { "Position": [16, -10, 0] }, "ArcherType": 1, "IdleType": 2 }] }
//   ] } }
//
// Stages are called "Stage 1", "Stage 2" and stand at the origin, since records tell places in the world.
// Lists that the level's season does not have are left out.
#pragma once

#include "engine/data/json.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/level/stage.h"

namespace quill {

class LevelRecords final : public Component {
 public:
  static void Describe(Type<LevelRecords>& type);

  Json levelInfo;

  void OnCreate() override;

 private:
  std::size_t Stages() const;
  template <class Function>
  void ForEachRecord(std::size_t stage, Function call) const;  // with its object's name, and its kind
  Json Objects();
  void PlaceStands(std::vector<Stage>& stages) const;
};

}  // namespace quill
