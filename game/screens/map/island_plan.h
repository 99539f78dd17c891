// Where everything on an island lies. A short text under assets/data/islands tells the way and what stands
// along it; levels, road and scenery follow from that, always the same.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

// Places count from the land's upper left corner, y up, in units of the screen's height / 1200.
struct IslandPlan {
  static const IslandPlan& Of(const std::string& island);  // reads it once

  struct Thing {
    std::string sprite;
    Vec2 at;
    double scale = 1;
  };

  static constexpr int pointsPerLevel = 8;  // of the road
  static constexpr int chestPoint = 2;      // after its level; the postman waits close to the next one

  std::string art;            // what the island's sprites begin with: "map/islands/green-"
  std::string clouds, waves;  // their colours
  std::string surf;           // the sprite that washes its shore
  double length = 0;          // of the land
  std::vector<Vec2> levels;   // by their number on the island; 0 is where the road comes from
  std::vector<Vec2> road;     // smooth, from the start over all levels
  std::vector<Thing> behind;  // scenery behind the road and in front of it, back to front
  std::vector<Thing> before;
  std::optional<Vec2> stall;      // of the shopkeeper
  std::optional<Vec2> mage;       // in her ice
  std::optional<Vec2> totem;      // that tells the mana
  std::optional<Vec2> letterBox;  // for the player's opinion
  std::optional<Vec2> board;      // with news of our other games
  std::optional<Vec2> tower;      // of the princess, where it stands on this island

  int RoadIndexOf(int level) const { return level * pointsPerLevel; }
};

}  // namespace quill
