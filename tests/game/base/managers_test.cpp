#include "game/base/manager.h"

#include "engine/frame.h"
#include "engine/time/clock.h"
#include "engine/time/delays.h"
#include "engine/ui/button.h"
#include "game/base/coroutines_manager.h"
#include "game/base/managers_holder_singleton.h"
#include "tests/game/game_test.h"

namespace quill {

namespace {

class Careless final : public Manager {
 public:
  int starts = 0;

 protected:
  void InitManager() override {
    ++starts;
    throw std::runtime_error("no luck");
  }
};

}  // namespace

using ManagersTest = GameTest;
using DelaysTest = GameTest;

TEST_F(ManagersTest, OneManagerStartsPerStepEvenIfOthersFail) {
  SceneObject& holder = SceneObject::Create("Holder");
  holder.SetActive(false);
  Careless* managers[3];
  for (Careless*& each : managers) each = &SceneObject::Create("Manager", &holder).Add<Careless>();
  holder.Add<ManagersHolderSingleton>();
  holder.SetActive(true);
  managers[2]->Object().DestroyNow();
  RunFrame(0.021);
  EXPECT_EQ(managers[0]->starts, 1);
  EXPECT_EQ(managers[1]->starts, 0);
  EXPECT_FALSE(ManagersHolderSingleton::IsLoadComplete());
  RunFrame(0.021);
  EXPECT_TRUE(ManagersHolderSingleton::IsLoadComplete());
  EXPECT_FALSE(managers[0]->IsInited()) << "a manager that failed to start must not count as initialized";
}

TEST_F(DelaysTest, DelaysFollowGameOrRealTime) {
  Component& host = Add<CoroutinesManager>();
  std::string done;
  Delays::Invoke(host, 0.5, [&] { done += "game "; });
  Delays::Invoke(
      host, 0.5, [&] { done += "real "; }, true);
  Delays::InvokeAfterFrames(host, 0, [&] { done += "frame "; });
  ScopedHold pause = Time::Stop();
  Delays::InvokeNextFrame(host, [&] { done += "running "; });
  Play(1);
  EXPECT_EQ(done, "frame real ");
  pause.Release();
  Play(1);
  EXPECT_EQ(done, "frame real running game ");
}

TEST_F(DelaysTest, ButtonsToReactivateStayDisabledIfTheyAreLockedMeanwhile) {
  Button &inGameTime = Add<Button>(), &inRealTime = Add<Button>(), &locked = Add<Button>();
  const auto interactable = [&] {
    return std::array{inGameTime.IsInteractable(), inRealTime.IsInteractable(), locked.IsInteractable()};
  };
  ScopedHold pause = Time::Stop();
  CoroutinesManager::ReactivateButton(inGameTime, 0.5, false);
  for (Button* each : {&inRealTime, &locked}) CoroutinesManager::ReactivateButton(*each, 0.5, true);
  locked.SetInteractable(false);
  EXPECT_EQ(interactable(), (std::array{false, false, false}));
  Play(0.6);
  EXPECT_EQ(interactable(), (std::array{false, true, false}));
  pause.Release();
  Play(0.6);
  EXPECT_EQ(interactable(), (std::array{true, true, false}));
}

}  // namespace quill
