#include "engine/data/number.h"

#include <gtest/gtest.h>

namespace quill {

TEST(NumberTest, TextWithMoreThanANumberIsRejected) {
  EXPECT_EQ(ReadNumber("0.25"), 0.25);
  EXPECT_EQ(ReadNumber("-3e2"), -300);
  for (const char* text : {"", " 1", "1 ", "1.5s", "0x10", "inf", "nan", "1.2.3", "-"})
    EXPECT_FALSE(ReadNumber(text)) << text;
}

}  // namespace quill
