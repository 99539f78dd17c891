#include "game/play/course/postmans_hill.h"

#include <algorithm>
#include <cmath>

#include "engine/terrain/ground.h"
#include "engine/terrain/terrain.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(PostmansHill);

namespace {

// Corners within the slope, as fractions of its width and height. The slope is straight, hollow, bulging, or
// stepped if it is high enough, and neighboring stages differ.
Polygon SlopeCorners(const Stage& stage, double height) {
  constexpr double stageWidth = 84, highEnough = 6;
  const long number = 2 * PlayedLevel::Current().number + std::lround(stage.cameraXPosition / stageWidth);
  switch (number % 4) {
    case 0:
      return {{0.5, 0.56}};
    case 1:
      return {{0.5, 0.44}};
    case 2:
      return height > highEnough ? Polygon{{0.36, 0.45}, {0.52, 0.45}} : Polygon{};
    default:
      return {};
  }
}

// Width of the slope behind the postman. It can only be seen on the way to this stage.
constexpr double backSlope = 2;

void AddHill(Ground& ground, Polygon outline) {
  for (Vec2& corner : outline) corner -= ground.Object().Position();
  Rect whole = ground.blocks.front();
  for (const Rect& each : ground.blocks)
    for (const Vec2 corner : {each.min, each.max}) whole.Include(corner);
  // The slope rises from the surface of the previous stage's ground.
  const double top = outline.front().y;
  Vec2 foot{whole.min.x, outline.back().y};
  while (foot.y < top && Terrain::IsGroundAt(ground.Object().ToWorld(foot)))
    foot.y = std::min(foot.y + PixelGrid::cell, top);
  outline.front().x = whole.min.x + backSlope;
  outline.insert(outline.begin(), foot);
  ground.blocks.push_back({whole.min, outline.back()});
  ground.hills.push_back(std::move(outline));
}

// Cuts the next stage's pits and pools into this ground as well. It reaches into the next stage, where it
// would cover them until the postman has arrived.
void OpenHoles(SceneObject& ground, const Stage& nextStage) {
  if (!nextStage.ground) return;
  for (const Ground* next : nextStage.ground->GetAllInChildren<Ground>(true)) {
    if (&next->Object() == nextStage.groundBehind) continue;
    for (Ground* own : ground.GetAllInChildren<Ground>(true)) {
      const Vec2 shift = next->Object().Position() - own->Object().Position();
      for (const Rect& each : next->holes) {
        const Rect hole{each.min + shift, each.max + shift};
        if (std::ranges::any_of(own->blocks, [&](const Rect& block) { return block.Overlaps(hole); }))
          own->holes.push_back(hole);
      }
    }
  }
}

}  // namespace

Polygon PostmansHill::HillOutline(const Stage& stage) {
  constexpr double ledge = 6.5;  // level ground in front of the postman's feet
  constexpr double slope = 0.6;  // width per unit of height
  const Vec2 stand = stage.FromCamera(stage.playerStand);
  const double plain = Stage().playerStand.y, height = stand.y - plain;
  if (height <= 0) return {};
  const double brink = stand.x + ledge;
  // All ground has its corners on this grid.
  const auto onGrid = [](double coordinate) { return std::round(coordinate * 10) / 10; };
  Polygon outline{{stage.FromCamera({-2 * stage.cameraSize, 0}).x, stand.y}, {brink, stand.y}};
  for (const Vec2 bend : SlopeCorners(stage, height))
    outline.push_back({onGrid(brink + slope * height * bend.x), onGrid(stand.y - height * bend.y)});
  outline.push_back({brink + slope * height, plain});
  return outline;
}

// Runs before the `Ground` components of the child objects build their shapes.
void PostmansHill::OnCreate() {
  const LevelProgression* level = LevelProgression::Instance();
  if (!level) return;
  for (std::size_t next = 1; next < level->_stages.size(); ++next)
    if (level->_stages[next - 1].ground == &Object()) OpenHoles(Object(), level->_stages[next]);
  for (const Stage& stage : level->_stages) {
    const Polygon outline = HillOutline(stage);
    if (stage.ground != &Object() || outline.empty()) continue;
    for (Ground* each : Object().GetAllInChildren<Ground>(true)) {
      if (&each->Object() != stage.groundBehind)
        AddHill(*each, outline);
      else
        for (Rect& block : each->blocks) {
          block.max.y = outline.front().y - each->Object().Position().y;
          block.max.x += backSlope;
        }
    }
  }
}

}  // namespace quill
