#include "engine/data/names.h"

#include <gtest/gtest.h>

namespace quill {

NAMED_ENUM(Fruit, Apple, Pear = 4, Plum)

TEST(Names, EnumValuesConvertToNamesAndBack) {
  EXPECT_EQ(ToString(Fruit::Apple), "Apple");
  EXPECT_EQ(ToString(Fruit::Plum), "Plum");
  EXPECT_EQ(FromString<Fruit>("Plum"), Fruit::Plum);
  EXPECT_EQ(static_cast<int>(Fruit::Plum), 5);
  EXPECT_FALSE(FromString<Fruit>("Beet"));
  EXPECT_EQ(MemberList(NamesOf(Fruit())), "Apple, Pear, Plum");
}

}  // namespace quill
