#include "game/play/course/postmans_hill.h"

#include "engine/terrain/ground.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(PostmansHill);

namespace {

void HeapUp(Ground& ground, Polygon back) {
  for (Vec2& corner : back) corner -= ground.Object().Position();
  Rect whole = ground.blocks.front();
  for (const Rect& each : ground.blocks)
    for (const Vec2 corner : {each.min, each.max}) whole.Include(corner);
  back.front().x = whole.min.x;
  ground.blocks.push_back({whole.min, back.back()});
  ground.hills.push_back(std::move(back));
}

}  // namespace

Polygon PostmansHill::BackFor(const Stage& stage) {
  constexpr double room = 6.5;   // before his feet
  constexpr double slope = 0.6;  // how far it runs out for each unit of height
  const Vec2 stand = stage.FromCamera(stage.playerStand);
  const double plain = Stage().playerStand.y, height = stand.y - plain;
  if (height <= 0) return {};
  const double brink = stand.x + room;
  return {{stage.FromCamera({-2 * stage.cameraSize, 0}).x, stand.y},
          {brink, stand.y},
          {brink + slope * height, plain}};
}

// Before the ground below is made.
void PostmansHill::OnCreate() {
  const LevelProgression* level = LevelProgression::Instance();
  if (!level) return;
  for (const Stage& stage : level->_stages) {
    const Polygon back = BackFor(stage);
    if (stage.ground != &Object() || back.empty()) continue;
    for (Ground* each : Object().GetAllInChildren<Ground>(true)) {
      if (&each->Object() != stage.groundBehind)
        HeapUp(*each, back);
      else
        for (Rect& block : each->blocks) block.max.y = back.front().y - each->Object().Position().y;
    }
  }
}

}  // namespace quill
