#include "engine/object/ref_counted_flag.h"

#include <gtest/gtest.h>

namespace quill {
namespace {

TEST(RefCountedFlagTest, FlagIsSetUntilItsLastHoldIsReleased) {
  RefCountedFlag shield;
  std::string heard;
  shield.Changed().Add([&](bool on) { heard += on ? '+' : '-'; });
  ScopedHold first = shield.Acquire();
  first = shield.Acquire();  // replaces the first hold
  {
    const ScopedHold second = shield.Acquire();
    first.Release();
    EXPECT_TRUE(shield);
  }
  EXPECT_FALSE(shield || first);
  ScopedHold late = shield.Acquire();
  shield = {};
  late.Release();  // the RefCountedFlag may be gone by then
  EXPECT_EQ(heard, "+-+-");
}

}  // namespace
}  // namespace quill
