#include "engine/object/hold.h"

#include <gtest/gtest.h>

namespace quill {
namespace {

TEST(HoldTest, HeldIsTrueUntilTheLastHoldIsReleased) {
  Held shield;
  std::string heard;
  shield.Changed().Add([&](bool on) { heard += on ? '+' : '-'; });
  Hold first = shield.Take();
  first = shield.Take();  // replaces the first hold
  {
    const Hold second = shield.Take();
    first.Release();
    EXPECT_TRUE(shield);
  }
  EXPECT_FALSE(shield || first);
  Hold late = shield.Take();
  shield = {};
  late.Release();  // the Held may be gone by then
  EXPECT_EQ(heard, "+-+-");
}

}  // namespace
}  // namespace quill
