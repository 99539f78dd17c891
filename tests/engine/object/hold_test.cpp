#include "engine/object/hold.h"

#include <gtest/gtest.h>

namespace quill {
namespace {

TEST(HoldTest, AStateLastsUntilTheLastHandLetsGo) {
  Held shield;
  std::string heard;
  shield.Changed().Add([&](bool on) { heard += on ? '+' : '-'; });
  Hold first = shield.Take();
  first = shield.Take();  // again: still one hand
  {
    const Hold second = shield.Take();
    first.Release();
    EXPECT_TRUE(shield);
  }
  EXPECT_FALSE(shield || first);
  Hold late = shield.Take();
  shield = {};
  late.Release();  // who was held may be gone
  EXPECT_EQ(heard, "+-+-");
}

}  // namespace
}  // namespace quill
