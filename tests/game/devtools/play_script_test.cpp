#include "game/devtools/script_variables.h"

#include <gtest/gtest.h>

namespace quill {
namespace {

TEST(ScriptVariablesTest, ConditionsTestEqualityAndOrder) {
  struct Case {
    Json value;
    const char* wanted;
    bool holds;
  };
  for (const Case& each : std::vector<Case>{{150, "150", true},
                                            {150, ">100", true},
                                            {100, ">100", false},
                                            {100, ">=100", true},
                                            {2.5, "<=2.5", true},
                                            {true, "yes", true},
                                            {false, "yes", false},
                                            {"Level", "Level", true},
                                            {"Level", ">3", false},
                                            {3, "3x", false},
                                            {3, "", false}})
    EXPECT_EQ(MatchesScriptCondition(each.value, each.wanted), each.holds)
        << each.value << " " << each.wanted;
}

}  // namespace
}  // namespace quill
