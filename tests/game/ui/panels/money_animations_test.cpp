#include "game/ui/panels/money_animations.h"

#include <gtest/gtest.h>

#include "engine/ui/canvas.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

using MoneyAnimationsTest = GameTest;

TEST_F(MoneyAnimationsTest, AmountsConvertToTextAndBack) {
  for (const auto& [money, text] : {std::pair{999LL, "999"},
                                    {1000LL, "1,000"},
                                    {1234567LL, "1,234,567"},
                                    {9999999999LL, "9,999,999,999"},
                                    {12345678901LL, "12345678901"}}) {
    EXPECT_EQ(MoneyAnimations::ParseLongToMoney(money), text);
    EXPECT_EQ(MoneyAnimations::ParseMoneyToLong(text), money);
  }
}

TEST_F(MoneyAnimationsTest, CounterEndsAtTheExactAmount) {
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  Label& label = SceneObject::Create("Label", &canvas).Add<Label>();
  label.SetText("1,000");
  label.Start(MoneyAnimations::CountTo(label, 1125));
  Play(0.5);
  EXPECT_GT(MoneyAnimations::ParseMoneyToLong(label.Text()), 1000);
  EXPECT_LT(MoneyAnimations::ParseMoneyToLong(label.Text()), 1125);
  Play(2);
  EXPECT_EQ(label.Text(), "1,125");
  label.Start(MoneyAnimations::CountTo(label, 0));
  Play(2);
  EXPECT_EQ(label.Text(), "0");
}

}  // namespace
}  // namespace quill
