#include "engine/time/routine.h"

#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"

namespace quill {

class Teller : public Component {
 public:
  Routine Count() {
    story += "0";
    co_await Seconds(0.05);
    story += "1";
    co_await Inner();
    story += "3";
  }
  Routine Inner() {
    const std::shared_ptr<int> held = counted;
    co_await NextFrame();
    story += "2";
  }
  Routine Physical() {
    co_await PhysicsStep();
    story += "p";
    co_await PhysicsStep();
    story += "q";
  }
  Task<int> Sum(int a) {
    if (a > 0) co_await NextFrame();
    co_return a + 1;
  }
  Routine Sums() {
    const int ready = co_await Sum(0);
    story += std::to_string(ready);
    story += std::to_string(co_await Sum(5));
  }
  Routine Fail() {
    co_await NextFrame();
    throw std::runtime_error("as planned");
  }
  Routine Outer() {
    try {
      co_await Fail();
    } catch (const std::exception& error) {
      story += error.what();
    }
  }
  void Call() { story += "!"; }

  std::string story;
  std::shared_ptr<int> counted = std::make_shared<int>(0);
};

class RoutineTest : public testing::Test {
 protected:
  void SetUp() override {
    Time::Reset();
    World::Reset();
    teller = &SceneObject::Create("teller").Add<Teller>();
  }
  void TearDown() override { World::Reset(); }
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) RunFrame(0.02);
  }
  Teller* teller;
};

TEST_F(RoutineTest, ResumesAfterEachWait) {
  teller->Start(&Teller::Count);
  EXPECT_EQ(teller->story, "0");
  Frames(2);
  EXPECT_EQ(teller->story, "0");
  Frames(1);
  EXPECT_EQ(teller->story, "01");
  Frames(1);
  EXPECT_EQ(teller->story, "0123");
}

class EarlyTeller : public Component {
 public:
  void OnCreate() override { Start(Tell()); }
  Routine Tell() {
    co_await NextFrame();
    told = true;
  }
  bool told = false;
};

TEST_F(RoutineTest, MayStartWhileItsComponentIsCreated) {
  const auto& early = SceneObject::Create("early").Add<EarlyTeller>();
  Frames(1);
  EXPECT_TRUE(early.told);
}

TEST_F(RoutineTest, RoutineAndThoseItAwaitsEndWithTheComponent) {
  teller->Start(&Teller::Count);
  Frames(3);
  EXPECT_EQ(teller->counted.use_count(), 2);
  teller->Object().SetActive(false);
  Frames(2);
  EXPECT_EQ(teller->story, "01");
  EXPECT_EQ(teller->counted.use_count(), 1);
  EXPECT_EQ(Scheduler::Count(), 0);
}

TEST_F(RoutineTest, TaskCalledDirectlyOutlivesItsComponent) {
  const std::shared_ptr<int> counted = teller->counted;
  { const Routine task = teller->Inner(); }
  teller->Object().DestroyNow();
  EXPECT_EQ(counted.use_count(), 3);
  Frames(3);
  EXPECT_EQ(counted.use_count(), 1);
}

TEST_F(RoutineTest, AwaitingAFinishedTaskContinuesInTheSameCall) {
  teller->Start(&Teller::Sums);
  EXPECT_EQ(teller->story, "1");
  Frames(1);
  EXPECT_EQ(teller->story, "16");
}

TEST_F(RoutineTest, EachPhysicsWaitLastsOneStep) {
  teller->Start(&Teller::Physical);
  RunFrame(0.02);
  EXPECT_EQ(teller->story, "p");
  RunFrame(0.04);
  EXPECT_EQ(teller->story, "pq");
}

TEST_F(RoutineTest, ExceptionReachesTheAwaitingRoutine) {
  teller->Start(&Teller::Outer);
  Frames(1);
  EXPECT_EQ(teller->story, "as planned");
}

TEST_F(RoutineTest, DelayedCallsFollowGameTimeAndCanBeCanceled) {
  teller->Invoke(&Teller::Call, 0.03);
  teller->Invoke(&Teller::Call, 0.05);
  Frames(1);
  EXPECT_TRUE(teller->IsInvokePending(&Teller::Call));
  ScopedHold pause = Time::Stop();
  Frames(5);
  EXPECT_EQ(teller->story, "");
  pause.Release();
  Frames(1);
  EXPECT_EQ(teller->story, "!");
  teller->CancelInvoke(&Teller::Call);
  Frames(3);
  EXPECT_EQ(teller->story, "!");
}

}  // namespace quill
