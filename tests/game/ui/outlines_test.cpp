// Large pictures are drawn without most of their empty parts.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "engine/render/sprite.h"
#include "engine/render/sprite_pixels.h"

namespace quill {

TEST(OutlinesTest, SpriteOutlinesEncloseAllVisiblePixels) {
  for (const char* name : {"effects/light/blast", "effects/explosions/rays", "objects/places-41/rainbow",
                           "backdrops/season-2/far", "effects/explosions/ring"}) {
    SCOPED_TRACE(name);
    const Sprite& sprite = *Sprites::Find(name);
    const AlphaPicture& picture = AlphaOf(sprite);
    const std::vector<Vec2>& outline = sprite.outline;
    ASSERT_GE(outline.size(), 4u);
    const auto isDrawn = [&](Vec2 at) {
      for (std::size_t i = 2; i < outline.size(); ++i) {
        const Vec2 a = outline[i - 2], b = outline[i - 1], c = outline[i];
        const std::array sides{Cross(b - a, at - a), Cross(c - b, at - b), Cross(a - c, at - c)};
        if (std::ranges::min(sides) >= 0 || std::ranges::max(sides) <= 0) return true;
      }
      return false;
    };
    int cut = 0, empty = 0;
    for (int y = 0; y < picture.height; ++y)
      for (int x = 0; x < picture.width; ++x) {
        if (isDrawn({(x + 0.5) / picture.width, (y + 0.5) / picture.height})) continue;
        constexpr int faint = 2;
        cut += picture.alpha[static_cast<std::size_t>(y) * picture.width + x] > faint;
        ++empty;
      }
    EXPECT_EQ(cut, 0);
    EXPECT_GT(empty, picture.width * picture.height / 20);
  }
}

}  // namespace quill
