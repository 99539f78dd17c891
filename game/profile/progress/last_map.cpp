#include "game/profile/progress/last_map.h"

#include <algorithm>
#include <array>

#include "game/profile/progress/level_series.h"

namespace quill::LastMap {

int Island() { return std::clamp<int>(island, 0, LevelSeries::islands.length / levelsInSeason - 1); }
bool IsTower() { return kind == static_cast<int>(PlayedLevel::Kind::Tower); }

TemplateName MapTemplate() {
  static const std::array islands{"Map_Season_1"_template, "Map_Season_2"_template, "Map_Season_3"_template,
                                  "Map_Season_4"_template, "Map_Season_5"_template, "Map_Season_6"_template};
  return IsTower() ? "Map_PrincessTower"_template : islands[Island()];
}

}  // namespace quill::LastMap
