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

  // Without an interface every touch goes to the scene.
  static void Frame() {
    Input::BeginFrame();
    for (const Touch& each : std::vector<Touch>(Input::Touches()))
      if (each.phase == TouchPhase::Began) Input::PassToScene(each.finger);
  }
};

TEST_F(InputTest, TapWithinOneFrameIsReportedOverTwoFrames) {
  Input::FeedDown(0, {100, 200});
  Input::FeedMove(0, {130, 200});
  Input::FeedUp(0, {130, 200});
  Frame();
  EXPECT_TRUE(Input::PointerDown());
  EXPECT_EQ(Input::PointerPosition(), (Vec2{100, 1000}));  // where the finger touched down; y points up
  Frame();
  EXPECT_TRUE(Input::PointerUp());
  EXPECT_EQ(Input::Touches()[0].movement, (Vec2{30, 0}));
  Frame();
  EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(InputTest, TouchCanceledBeforeItsFirstFrameDoesNotBlockTheNext) {
  Input::FeedDown(0, {100, 100});
  Input::CancelAllTouches();
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_TRUE(Input::Touches().empty());
  Input::FeedDown(0, {200, 200});
  Frame();
  EXPECT_TRUE(Input::PointerDown());
}

TEST_F(InputTest, NewTouchWorksAfterAMissedRelease) {
  Input::FeedDown(1, {10, 10});
  Frame();
  Input::FeedDown(1, {20, 10});
  Frame();
  EXPECT_FALSE(Input::PointerHeld());
  Frame();
  EXPECT_TRUE(Input::PointerDown());
  Input::FeedUp(1, {20, 10});
  Frame();
  EXPECT_TRUE(Input::PointerUp());
}

// The thumb of the hand that holds the phone may rest on the screen while the other hand shoots.
TEST_F(InputTest, NextTouchAimsWhileAnotherFingerRests) {
  Input::FeedDown(1, {50, 50});
  Input::FeedDown(2, {10, 10});
  Frame();
  Input::FeedUp(2, {10, 10});
  Input::FeedDown(3, {30, 10});  // in the frame in which finger 2 is lifted
  Frame();
  EXPECT_TRUE(Input::PointerUp());
  Frame();
  EXPECT_TRUE(Input::PointerDown());
  EXPECT_EQ(Input::PointerPosition().x, 30);
  Input::FeedUp(1, {50, 50});
  Frame();
  EXPECT_TRUE(Input::PointerHeld());
}

TEST_F(InputTest, DraggingFingerBecomesThePointerDespiteARestingPalm) {
  constexpr int palm = 1, thumb = 2;
  for (const int first : {palm, thumb}) {
    for (const int finger : {first, palm + thumb - first}) {
      Input::FeedDown(finger, {500, 500});
      Frame();
    }
    Input::FeedMove(palm, {490, 500});  // the palm rolls slightly
    Input::FeedMove(thumb, {300, 500});
    Frame();
    EXPECT_EQ(Input::PointerPosition().x, 300);
    Input::FeedUp(thumb, {300, 500});
    Frame();
    EXPECT_TRUE(Input::PointerUp());
    Input::Reset();
  }
}

TEST_F(InputTest, DragContinuesWhenThePhoneRejectsAPalm) {
  constexpr int thumb = 1, palm = 2;
  Input::FeedDown(thumb, {500, 500});
  Frame();
  Input::FeedMove(thumb, {300, 500});
  Input::FeedDown(palm, {900, 900});
  Frame();
  Input::FeedCancel(palm);
  for (int i = 0; i < 2; ++i) Frame();
  EXPECT_TRUE(Input::PointerHeld());
  EXPECT_EQ(Input::Touches().size(), 1u);
  Input::FeedCancel(thumb);
  Frame();
  EXPECT_FALSE(Input::PointerHeld() || Input::PointerUp());
}

TEST_F(InputTest, RestingThumbCanDragAfterAnotherFingerTapped) {
  constexpr int thumb = 1, other = 2;
  for (const bool otherDrags : {false, true}) {
    for (const int finger : {thumb, other}) {
      Input::FeedDown(finger, {500, 500});
      Frame();
    }
    if (otherDrags) Input::FeedMove(other, {300, 500});
    Frame();
    Input::FeedUp(other, {500, 500});
    for (int i = 0; i < 2; ++i) Frame();
    Input::FeedMove(thumb, {300, 500});
    Frame();
    EXPECT_EQ(Input::PointerDownInScene(), !otherDrags)
        << "after another finger has dragged, a moving thumb counts as a rolling palm";
    Input::Reset();
  }
}

TEST_F(InputTest, MenusReactOnlyToOneFingerThatTouchesAfterTheyOpened) {
  const auto heard = [](int frames) {
    for (int i = 0; i < frames; ++i) Input::BeginFrame();  // as if the interface had taken every touch
    std::vector<int> fingers;
    for (const Touch& each : Input::Touches()) fingers.push_back(each.finger);
    return fingers;
  };
  for (const int finger : {1, 2}) Input::FeedDown(finger, {50, 50});
  EXPECT_EQ(heard(1), (std::vector{1, 2}));
  Input::SetMultitouch(false);
  for (const int finger : {3, 4}) Input::FeedDown(finger, {50, 50});
  EXPECT_EQ(heard(2), std::vector{3});
  Input::PassToScene(3);
  Input::FeedDown(4, {50, 50});
  EXPECT_EQ(heard(2), std::vector{4}) << "a finger that the scene has taken must not block the next one";
}

}  // namespace
}  // namespace quill
