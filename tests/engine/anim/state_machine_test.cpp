#include "engine/anim/state_machine.h"

#include <gtest/gtest.h>

namespace quill {

namespace {

const FigureFile& Pet() {
  static const FigureFile pet("pet", Json::parse(R"({
    "parts": { "arm": { "at": [0, 100] } },
    "clips": {
      "idle": { "time": 1, "loop": true, "arm": 0 },
      "trick": { "time": 1, "arm": "0:0/ 1:90/" },
      "spin": { "time": 1, "loop": true, "arm": "0:0/ 1:90/", "events": { "0.25": "Low", "0.75": "High" } },
      "shoot up": { "time": 1, "arm": 90, "events": { "0.5": "Up" } },
      "shoot ahead": { "time": 1, "arm": 0, "events": { "0.5": "Ahead" } } },
    "animator": {
      "params": { "trick": "trigger", "skill": "trigger", "glow": "trigger", "way": 1.0, "aim": 0.0 },
      "layers": {
        "Base": { "go": { "glow": "Glow", "skill": "Skill", "trick": "Trick", "": "Idle" }, "states": {
          "Idle": { "play": "idle" },
          "Trick": { "play": "trick", "keep": "end" },
          "Skill": { "play": "trick", "keep": "end" },
          "Glow": { "play": "idle" },
          "Spin": { "play": "spin", "speed": "way", "keep": "always" },
          "Shoot": { "play": { "0": "shoot ahead", "1": "shoot up" }, "blend": "aim", "keep": "end" } } },
        "Light": { "go": { "glow": "On" }, "states": { "Off": {}, "On": {} } } } } })"));
  return pet;
}

std::string_view State(const StateMachine& machine, int layer = 0) {
  return machine.file.layers[layer].states[machine.layers[layer].state].name;
}

double& Value(StateMachine& machine, std::string_view name) {
  return machine.parameters[machine.file.FindParameter(name)];
}

// Returns the first letter of each method that the clips have called.
std::string PlayAndListCalls(StateMachine& machine, double seconds, double step = 0.05) {
  std::string called;
  for (int i = 0; i < std::lround(seconds / std::abs(step)); ++i) machine.Advance(step);
  for (const ClipCall* call : std::exchange(machine.calls, {})) called += call->method[0];
  return called;
}

void StartState(StateMachine& machine, std::string_view state, double from = 0) {
  machine.Play(0, machine.file.layers[0].FindState(state), from);
}

}  // namespace

TEST(StateMachine, TriggerStaysSetUntilATransitionUsesIt) {
  StateMachine machine(Pet());
  Value(machine, "trick") = 1;
  PlayAndListCalls(machine, 0.5);
  ASSERT_EQ(State(machine), "Trick");
  Value(machine, "skill") = 1;
  PlayAndListCalls(machine, 0.2);
  EXPECT_EQ(State(machine), "Trick");  // the clip of "Trick" must end first
  PlayAndListCalls(machine, 0.5);
  EXPECT_EQ(State(machine), "Skill");
  PlayAndListCalls(machine, 2);
  EXPECT_EQ(State(machine), "Idle");  // each trigger is used once
}

TEST(StateMachine, TriggerAffectsAllLayers) {
  StateMachine machine(Pet());
  Value(machine, "glow") = 1;
  machine.Advance(0.05);
  EXPECT_EQ(State(machine, 0), "Glow");
  EXPECT_EQ(State(machine, 1), "On");
}

TEST(StateMachine, OnlyTheHeaviestOfBlendedClipsCallsMethods) {
  for (const auto& [aim, called] : {std::pair(0.2, "A"), std::pair(0.8, "U")}) {
    StateMachine machine(Pet());
    Value(machine, "aim") = aim;
    StartState(machine, "Shoot");
    EXPECT_EQ(PlayAndListCalls(machine, 0.9), called);
    EXPECT_EQ(State(machine), "Shoot");
    EXPECT_NEAR(machine.pose[0], 90 * aim, 0.01);
    PlayAndListCalls(machine, 0.3);
    EXPECT_EQ(State(machine), "Idle");
  }
}

TEST(StateMachine, NegativeSpeedOrTimeStepPlaysClipsBackwards) {
  StateMachine slowed(Pet()), rewound(Pet());
  Value(slowed, "way") = -1;
  StartState(slowed, "Spin");
  StartState(rewound, "Spin");
  EXPECT_EQ(PlayAndListCalls(slowed, 3), "HLHLHL");
  EXPECT_EQ(PlayAndListCalls(rewound, 3, -0.05), "HLHLHL");
  StartState(rewound, "Trick", 0.5);
  PlayAndListCalls(rewound, 0.06, -0.05);
  EXPECT_GE(rewound.pose[0], 0);  // the fade doesn't overshoot
}

}  // namespace quill
