// Large pictures are drawn without most of what is empty about them.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/render/sprite.h"
#include "engine/render/sprite_pixels.h"

namespace quill {

TEST(OutlinesTest, NothingThatCanBeSeenIsCutOff) {
  for (const char* name : {"effects/light/blast", "effects/explosions/rays", "objects/places-41/rainbow",
                           "backdrops/season-2/far"}) {
    SCOPED_TRACE(name);
    const Sprite& sprite = *Sprites::Find(name);
    const AlphaPicture& picture = AlphaOf(sprite);
    const std::vector<Vec2>& outline = sprite.outline;
    ASSERT_GE(outline.size(), 4u);
    const bool runsDown = outline[0].y == outline[1].y;
    const auto last = static_cast<double>(outline.size() / 2 - 1);
    int cut = 0, empty = 0;
    for (int y = 0; y < picture.height; ++y)
      for (int x = 0; x < picture.width; ++x) {
        Vec2 at{(x + 0.5) / picture.width, (y + 0.5) / picture.height};
        if (!runsDown) std::swap(at.x, at.y);
        const double along = at.y * last;
        const auto bend = static_cast<std::size_t>(std::min(along, last - 1));
        const auto edge = [&](std::size_t side) {
          const Vec2 from = outline[2 * bend + side], to = outline[2 * bend + 2 + side];
          const double part = along - static_cast<double>(bend);
          return runsDown ? std::lerp(from.x, to.x, part) : std::lerp(from.y, to.y, part);
        };
        const bool isDrawn = at.x > edge(0) && at.x < edge(1);
        constexpr int faint = 2;
        cut += !isDrawn && picture.alpha[static_cast<std::size_t>(y) * picture.width + x] > faint;
        empty += !isDrawn;
      }
    EXPECT_EQ(cut, 0);
    EXPECT_GT(empty, picture.width * picture.height / 20);
  }
}

}  // namespace quill
