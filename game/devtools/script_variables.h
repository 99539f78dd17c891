// The values of the running game that play scripts can check, by name.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json.h"

namespace quill {

struct ScriptVariable {
  std::string_view name;
  std::string_view meaning;
  Json (*read)();
};

const std::vector<ScriptVariable>& AllScriptVariables();
const ScriptVariable* FindScriptVariable(std::string_view name);
Json ReadScriptVariables();  // all values, by name

// Formats a value as in scripts: yes or no for booleans, and whole numbers without a decimal point.
std::string FormatScriptValue(const Json& value);
// `wanted` is a value, or a comparison such as ">100" or "<=2.5".
bool MatchesScriptCondition(const Json& value, std::string_view wanted);

}  // namespace quill
