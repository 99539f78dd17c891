// Tells a level's file in other words:
//
//   level plan 12       its stages on squared paper
//   level records 12    records in place of all that they can tell, for other tools; the game reads both
#include <iostream>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "game/devtools/level_plan.h"
#include "game/devtools/level_recorder.h"
#include "game/play/level/level_progression.h"

int main(int count, char** words) {
  using namespace quill;
  const std::string command = count == 3 ? words[1] : "", name = count == 3 ? words[2] : "";
  const std::string address = "Level_" + name;
  if (!Assets::Has(address) || (command != "plan" && command != "records")) {
    std::cerr << "level plan|records LEVEL\n";
    return 2;
  }
  if (command == "plan") {
    for (const Stage& stage : Assets::Template(address)->Prototype().Get<LevelProgression>()->_stages)
      std::cout << PlanOf(stage) << '\n';
  } else if (const auto level = ReadJsonFile(ListAssets({"levels"}).at(address))) {
    std::cout << WithRecords(Played::Named(name), *level).dump(2) << '\n';
  }
}
