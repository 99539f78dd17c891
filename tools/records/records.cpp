// Prints a level with records in place of all that records can tell:
//   records 12 > Level_12.json
#include <iostream>

#include "engine/assets/folders.h"
#include "game/devtools/level_recorder.h"
#include "game/profile/progress/level_info.h"

int main(int count, char** words) {
  using namespace quill;
  const FilesByName levels = ListAssets({"levels"});
  const std::string name = count == 2 ? words[1] : "";
  const auto file = levels.find("Level_" + name);
  if (file == levels.end()) {
    std::cerr << "records LEVEL\n";
    return 2;
  }
  LevelInfo::IsTowerLevel = name.starts_with(LevelInfo::towerPrefix);
  LevelInfo::Level = std::atoi(name.c_str());
  const auto level = ReadJsonFile(file->second);
  if (!level) return 1;
  std::cout << WithRecords(*level).dump(2) << '\n';
}
