#include "engine/input/input.h"

#include <gtest/gtest.h>

#include "engine/render/screen.h"

namespace quill {
namespace {

class InputTest : public testing::Test {
 protected:
  void SetUp() override {
    Input::Reset();
    Screen::SetSize({2400, 1200});
  }
  void TearDown() override { Input::Reset(); }
};

TEST_F(InputTest, ATapWithinOneFrameComesAndGoesInTwo) {
  Input::FeedDown(0, {100, 200});
  Input::FeedMove(0, {130, 200});
  Input::FeedUp(0, {130, 200});
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerDown());
  EXPECT_EQ(Input::PointerPosition(), (Vec2{100, 1000}));  // where it came down, y up
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerUp());
  EXPECT_EQ(Input::Touches()[0].movement, (Vec2{30, 0}));
  Input::BeginFrame();
  EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(InputTest, AFingerTakenAwayBeforeItsFirstFrameIsHeardAgain) {
  Input::FeedDown(0, {100, 100});
  Input::FeedCancel();
  for (int i = 0; i < 3; ++i) Input::BeginFrame();
  EXPECT_TRUE(Input::Touches().empty());
  Input::FeedDown(0, {200, 200});
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerDown());
}

TEST_F(InputTest, AFingerThatLeftUnnoticedIsHeardAgain) {
  Input::FeedDown(1, {10, 10});
  Input::BeginFrame();
  Input::FeedDown(1, {20, 10});
  Input::BeginFrame();
  EXPECT_FALSE(Input::PointerHeld());
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerDown());
  Input::FeedUp(1, {20, 10});
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerUp());
}

// A thumb may rest on the screen while the other hand shoots.
TEST_F(InputTest, TheNextFingerIsTheFirstAgainThoughAnotherStays) {
  Input::FeedDown(1, {10, 10});
  Input::FeedDown(2, {50, 50});
  Input::BeginFrame();
  Input::FeedUp(1, {10, 10});
  Input::FeedDown(3, {30, 10});  // within the same frame
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerUp());
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerDown());
  EXPECT_EQ(Input::PointerPosition().x, 30);
  Input::FeedUp(2, {50, 50});
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerHeld());
}

TEST_F(InputTest, AFingerThatPullsIsHeardThoughAPalmRestsOnTheScene) {
  constexpr int palm = 1, thumb = 2;
  for (const int first : {palm, thumb}) {
    for (const int finger : {first, palm + thumb - first}) {
      Input::FeedDown(finger, {500, 500});
      Input::BeginFrame();
      Input::LeaveToScene(finger);
    }
    Input::FeedMove(palm, {490, 500});  // it rolls
    Input::FeedMove(thumb, {300, 500});
    Input::BeginFrame();
    EXPECT_EQ(Input::PointerPosition().x, 300);
    Input::FeedUp(thumb, {300, 500});
    Input::BeginFrame();
    EXPECT_TRUE(Input::PointerUp());
    Input::Reset();
  }
}

TEST_F(InputTest, AThumbThatWaitsPullsThoughTheOtherHasTappedMeanwhile) {
  constexpr int thumb = 1, other = 2;
  for (const bool otherPulls : {false, true}) {
    for (const int finger : {thumb, other}) {
      Input::FeedDown(finger, {500, 500});
      Input::BeginFrame();
      Input::LeaveToScene(finger);
    }
    if (otherPulls) Input::FeedMove(other, {300, 500});
    Input::BeginFrame();
    Input::FeedUp(other, {500, 500});
    for (int i = 0; i < 2; ++i) Input::BeginFrame();
    Input::FeedMove(thumb, {300, 500});
    Input::BeginFrame();
    EXPECT_EQ(Input::PointerDownInScene(), !otherPulls) << "then it is a palm that rolls";
    Input::Reset();
  }
}

TEST_F(InputTest, WithoutMultitouchOnlyTheFirstFingerCounts) {
  Input::SetMultitouch(false);
  Input::FeedDown(3, {0, 0});
  Input::FeedDown(4, {50, 50});
  Input::BeginFrame();
  ASSERT_EQ(Input::Touches().size(), 1u);
  Input::FeedUp(4, {50, 50});
  Input::BeginFrame();
  EXPECT_TRUE(Input::PointerHeld());
  Input::LeaveToScene(3);  // it still pulls as a menu opens
  Input::FeedDown(4, {50, 50});
  Input::FeedDown(5, {90, 50});
  for (int i = 0; i < 2; ++i) Input::BeginFrame();
  ASSERT_EQ(Input::Touches().size(), 1u);
  EXPECT_EQ(Input::PointerPosition().x, 50);
}

}  // namespace
}  // namespace quill
