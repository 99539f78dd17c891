#include "game/screens/map/island_plan.h"

#include <algorithm>
#include <map>
#include <random>
#include <sstream>

#include "engine/assets/folders.h"
#include "engine/data/log.h"
#include "engine/render/sprite.h"
#include "engine/ui/units.h"

namespace quill {

namespace {

constexpr double firstLevel = 190, levelDistance = 238;
// Each digit of "way" in an island's file is the height of one level, in steps of 31 units.
constexpr double lowestLevel = -966, levelStep = 31;
constexpr double tileLength = 2400;                  // width of the ground sprite
constexpr double farthest = -505, farRowDepth = 35;  // the row of scenery at the horizon
constexpr double shore = -1028;
constexpr double roadHalfWidth = 62, starsReach = 64;  // how far the stars of a level extend below it

struct Span {
  double low, high;
  double Size() const { return high - low; }
};

// Things that are placed together. Their positions are relative to the group's.
struct Group {
  std::vector<IslandPlan::Thing> things;
  Rect box;
  double preferredX = 0;
  double Width() const { return box.Size().x; }
};

// Parses "mill 0 0, mill-sails 0 150, house 90 -20 0.8": sprite, x, y, and optionally the scale.
Group ParseSceneryGroup(const std::string& art, const std::string& text) {
  Group group;
  std::istringstream parts(text);
  for (std::string part; std::getline(parts, part, ',');) {
    std::istringstream words(part);
    IslandPlan::Thing thing;
    words >> thing.sprite >> thing.at.x >> thing.at.y;
    if (!(words >> thing.scale)) thing.scale = 1;
    thing.sprite = art + thing.sprite;
    if (!Sprites::Exists(thing.sprite)) {
      Log::Error("islands: no picture {}", thing.sprite);
      continue;
    }
    const Rect drawn = Sprites::Find(thing.sprite)->box;
    const double scale = thing.scale * unitsPerWorldUnit;
    const Rect box{thing.at + drawn.min * scale, thing.at + drawn.max * scale};
    if (group.things.empty()) group.box = box;
    group.box.min = {std::min(group.box.min.x, box.min.x), std::min(group.box.min.y, box.min.y)};
    group.box.max = {std::max(group.box.max.x, box.max.x), std::max(group.box.max.y, box.max.y)};
    group.things.push_back(thing);
  }
  return group;
}

Vec2 PointOnCurve(Vec2 before, Vec2 from, Vec2 to, Vec2 after, double part) {
  const Vec2 out = (to - before) / 2, in = (after - from) / 2;
  const double t = part, t2 = t * t, t3 = t2 * t;
  return from * (2 * t3 - 3 * t2 + 1) + out * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) + in * (t3 - t2);
}

class Planner {
 public:
  Planner(const Json& text) : text(text), groups(text.value("groups", Json::object())) {
    plan.art = "map/islands/" + text.at("art").get<std::string>() + "-";
    plan.clouds = text.value("clouds", "#ffffff");
    plan.waves = text.value("waves", "#ffffff");
    plan.surf = "map/islands/" + text.value("surf", "waves");
    PlanWay();
    PlanRoad();
    if (text.contains("stall"))  // to the right of its level, since the postman stands on the left
      plan.stall = PlaceBehindRoad(text.at("stall").get<int>(), {{-100, 0}, {100, 170}}, levelDistance * 0.6);
    if (text.contains("mage"))
      plan.mage = PlaceBehindRoad(text.at("mage").get<int>(), {{-80, 0}, {80, 200}}, levelDistance * 0.6);
    // The totem, the letter box and the board stand so far back that the postman doesn't cover their labels.
    if (text.contains("totem"))
      plan.totem = PlaceBehindRoad(text.at("totem").get<int>(), {{-80, -170}, {80, 220}}, levelDistance / 8);
    if (text.contains("letter-box"))
      plan.letterBox =
          PlaceBehindRoad(text.at("letter-box").get<int>(), {{-110, -150}, {110, 210}}, levelDistance / 8);
    if (text.contains("board"))
      plan.board =
          PlaceBehindRoad(text.at("board").get<int>(), {{-160, -150}, {160, 270}}, levelDistance / 8);
    if (text.contains("tower"))
      plan.tower = PlaceBehindRoad(text.at("tower").get<int>(), {{-110, -50}, {110, 350}});
    // Three rows of scenery: at the horizon, between the horizon and the road, and between the road and the
    // shore.
    PlaceRow("far", plan.behind, [](const Group&, double) { return Span{farthest - farRowDepth, farthest}; });
    PlaceRow("behind", plan.behind, [this](const Group& group, double x) {
      return Span{RoadAt(x, group.box).high + roadHalfWidth - group.box.min.y, farthest - farRowDepth};
    });
    PlaceRow("before", plan.before, [this](const Group& group, double x) {
      return Span{shore - group.box.min.y, RoadAt(x, group.box).low - roadHalfWidth - group.box.max.y};
    });
    for (auto* row : {&plan.behind, &plan.before})
      std::ranges::stable_sort(*row, [](const auto& a, const auto& b) { return a.at.y > b.at.y; });
  }

  IslandPlan plan;

 private:
  void PlanWay() {
    std::string heights;
    for (const Json& ten : text.at("way")) heights += ten.get<std::string>();
    plan.levels.push_back({-levelDistance / 2, lowestLevel + levelStep * (heights.at(0) - '0')});
    for (const char height : heights)
      plan.levels.push_back({firstLevel + levelDistance * static_cast<double>(plan.levels.size() - 1),
                             lowestLevel + levelStep * (height - '0')});
    plan.length = std::ceil(plan.levels.back().x / tileLength) * tileLength;
  }

  void PlanRoad() {
    std::vector<Vec2> stops = plan.levels;
    stops.push_back({plan.length + levelDistance / 2, plan.levels.back().y});
    const auto stop = [&](std::size_t i) { return stops[std::min(i, stops.size() - 1)]; };
    for (std::size_t i = 0; i + 1 < stops.size(); ++i)
      for (int piece = 0; piece < IslandPlan::roadPointsPerLevel; ++piece)
        plan.road.push_back(PointOnCurve(stop(i == 0 ? 0 : i - 1), stop(i), stop(i + 1), stop(i + 2),
                                         static_cast<double>(piece) / IslandPlan::roadPointsPerLevel));
    plan.road.push_back(stops.back());
  }

  // Reserves space behind the road near a level, and returns its position. By default the space lies before
  // the level, so that every player passes it on the way there.
  Vec2 PlaceBehindRoad(int level, const Rect& area, double offsetX = -levelDistance / 3) {
    const double x = plan.levels.at(level).x + offsetX;
    const Vec2 position{x, RoadAt(x, area).high + roadHalfWidth - area.min.y};
    taken.push_back(Moved(area, position));
    return position;
  }

  // Spreads the groups of a row evenly along the island. The widest group goes first. Each group tries random
  // positions near its preferred one, and takes the one that hides least of the groups placed before. A group
  // that fits nowhere is left out.
  template <class DepthsAt>
  void PlaceRow(const char* row, std::vector<IslandPlan::Thing>& things, DepthsAt depthsAt) {
    std::vector<Group> members;
    double free = plan.length;
    std::istringstream words(text.at(row).get<std::string>());
    for (std::string word; words >> word;) {
      members.push_back(ParseSceneryGroup(plan.art, groups.value(word, word + " 0 0")));
      free -= members.back().Width();
    }
    const double gap = free / static_cast<double>(std::max<std::size_t>(1, members.size()));
    double x = gap / 2;
    for (Group& each : members) {
      each.preferredX = x - each.box.min.x;
      x += each.Width() + gap;
    }
    std::ranges::stable_sort(members, [](const Group& a, const Group& b) { return a.Width() > b.Width(); });
    for (const Group& each : members) Place(each, std::max(gap, minSearch), things, depthsAt);
  }

  template <class DepthsAt>
  void Place(const Group& group, double search, std::vector<IslandPlan::Thing>& things, DepthsAt depthsAt) {
    std::optional<Vec2> best;
    double minHidden = 0;
    for (int attempt = 0; attempt < attempts; ++attempt) {
      const double x = group.preferredX + (Chance() - 0.5) * search;
      const Span depths = depthsAt(group, x);
      const Vec2 at{x, Lerp(depths.low, depths.high, 0.1 + 0.8 * Chance())};
      const double hidden = Hidden(Moved(group.box, at)) + std::abs(x - group.preferredX);
      if (depths.Size() < 0 || (best && hidden >= minHidden)) continue;
      best = at;
      minHidden = hidden;
    }
    if (!best) return;
    taken.push_back(Moved(group.box, *best));
    for (IslandPlan::Thing thing : group.things) {
      thing.at = thing.at + *best;
      things.push_back(thing);
    }
  }

  static Rect Moved(const Rect& box, Vec2 by) { return {box.min + by, box.max + by}; }

  double Hidden(const Rect& box) const {
    double area = 0;
    for (const Rect& each : taken)
      area += std::max(0.0, std::min(each.max.x, box.max.x) - std::max(each.min.x, box.min.x)) *
              std::max(0.0, std::min(each.max.y, box.max.y) - std::max(each.min.y, box.min.y));
    return area;
  }

  // The lowest and highest y of the road beside a group of scenery that stands at x. The stars below the
  // levels count as road.
  Span RoadAt(double x, const Rect& box) const {
    const double from = x + box.min.x - 30, to = x + box.max.x + 30;
    Span road{1e9, -1e9};
    for (auto point = std::ranges::upper_bound(plan.road, from, {}, &Vec2::x);  // the points are sorted by x
         point != plan.road.end() && point->x < to; ++point)
      road = {std::min(road.low, point->y), std::max(road.high, point->y)};
    for (const Vec2 level : plan.levels)
      if (level.x > from - 60 && level.x < to + 60) road.low = std::min(road.low, level.y - starsReach);
    return road;
  }

  double Chance() { return static_cast<double>(random() % 1000) / 999; }

  static constexpr int attempts = 40;
  static constexpr double minSearch = 900;

  const Json& text;
  const Json groups;
  std::vector<Rect> taken;  // areas of the groups placed so far
  std::minstd_rand random;  // fixed seed, so that an island always looks the same
};

}  // namespace

const IslandPlan& IslandPlan::Of(const std::string& island) {
  static std::map<std::string, IslandPlan> plans;
  const auto known = plans.find(island);
  if (known != plans.end()) return known->second;
  IslandPlan& plan = plans[island];
  try {
    if (const auto text = ReadJsonFile(AssetsFolder() / "data/islands" / (island + ".json")))
      plan = Planner(*text).plan;
  } catch (const std::exception& error) {
    Log::Error("islands/{}: {}", island, error.what());
  }
  return plan;
}

}  // namespace quill
