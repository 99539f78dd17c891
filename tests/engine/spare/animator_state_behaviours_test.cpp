#include "engine/spare/animator_state_behaviours.h"

#include <gtest/gtest.h>

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/object/template.h"
#include "engine/object/world.h"

namespace quill {

TEST(AnimatorStateBehaviours, ChangeAnimatorParametersAndRaiseEvents) {
  World::Reset();
  const Json text = Json::parse(R"({ "fields": {
    "Animator": { "file": "Duck" },
    "OnAnimatorStateEvents": { "state": "Trick" },
    "OnAnimatorStateAnimationFinishedEvent": { "state": "Trick" },
    "SetAnimatorValue": { "state": "Trick.One", "ParamInfos": [
      { "ParamString": "AutoTrick", "ParamType": "Boolean", "BooleanValue": true, "SetType": "Increment" },
      { "TransitionState": "Exit", "ParamString": "AutoTrick", "ParamType": "Boolean" } ] },
    "SetAnimatorValue 2": { "state": "Trick", "TransitionToType": "StateMachine",
      "ParamInfos": [ { "ParamString": "Fire", "SetType": "Random", "Value1": 1, "Value2": 3 } ] } } })");
  const Template made("duck", text, [](std::string_view) { return nullptr; });
  ASSERT_EQ(made.ErrorCount(), 0);
  SceneObject& duck = Instantiate(made);
  Animator& animator = *duck.Get<Animator>();
  int groups = 0;
  duck.Get<OnAnimatorStateEvents>()->OnEnterStateMachine.Add(&duck, [&] { ++groups; });
  duck.Get<OnAnimatorStateEvents>()->OnExitStateMachine.Add(&duck, [&] { groups += 10; });
  double length = 0;
  duck.Get<OnAnimatorStateAnimationFinishedEvent>()->OnExitStateMachine.Add(
      &duck, [&](double seconds) { length = seconds; });

  animator.Advance(0.1);
  animator.SetTrigger("Trick");
  animator.Advance(0.1);
  EXPECT_EQ(groups, 1);
  EXPECT_TRUE(animator.GetBool("AutoTrick"));
  EXPECT_GE(animator.GetInteger("Fire"), 1);
  animator.Play("Base Layer.Happy");
  animator.Advance(0.1);
  EXPECT_EQ(groups, 11);
  EXPECT_GT(length, 0);
  EXPECT_FALSE(animator.GetBool("AutoTrick"));
  World::Reset();
}

TEST(AnimatorStateBehaviours, RandomParameterValueNeverRepeatsImmediately) {
  World::Reset();
  Animator& animator = SceneObject::Create("pet").Add<Animator>();
  animator.file = std::string("archer");
  animator.Reset();
  SetAnimatorValue::ParamInfo draw;
  draw.ParamString = "state";
  draw.SetType = SetAnimatorValue::SetTypes::Random;
  draw.Value1 = -1;
  draw.Value2 = 1;
  int last = 0;
  for (int i = 0; i < 50; ++i) {
    draw.SetValue(animator);
    const int drawn = animator.GetInteger("state");
    EXPECT_NE(drawn, last);
    EXPECT_LE(std::abs(drawn), 1);
    last = drawn;
  }
  World::Reset();
}

}  // namespace quill
