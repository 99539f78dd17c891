// The layout of an island: its levels, road and scenery. It is computed from a short text under
// assets/data/islands, always with the same result.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

// Positions are relative to the land's upper left corner, with y up. The screen's height is 1200 units.
struct IslandPlan {
  static const IslandPlan& Of(const std::string& island);  // reads the island's file on the first call

  struct Thing {
    std::string sprite;
    Vec2 at;
    double scale = 1;
  };

  static constexpr int roadPointsPerLevel = 8;  // from one level to the next
  // A chest stands this many road points after its level, where a postman at the next level doesn't hide it.
  static constexpr int roadPointsToChest = 2;

  std::string art;                // prefix of the island's sprites: "map/islands/green-"
  std::string clouds, waves;      // colors
  std::string surf;               // sprite of the waves along the shore
  double length = 0;              // width of the land
  std::vector<Vec2> levels;       // indexed by the level's number on the island; 0 is where the road begins
  std::vector<Vec2> road;         // a smooth curve from the start through all levels
  std::vector<Thing> behind;      // scenery behind the road, sorted back to front
  std::vector<Thing> before;      // scenery in front of the road, sorted back to front
  std::optional<Vec2> stall;      // the shopkeeper
  std::optional<Vec2> mage;       // the mage, frozen in ice
  std::optional<Vec2> totem;      // a totem that shows the player's mana
  std::optional<Vec2> letterBox;  // a letter box for the player's feedback
  std::optional<Vec2> board;      // a board that advertises our other games
  std::optional<Vec2> tower;      // the princess's tower, if this island has a place for it

  int RoadIndexOf(int level) const { return level * roadPointsPerLevel; }
};

}  // namespace quill
