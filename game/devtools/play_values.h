// What a play script can ask of the running game, by name.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json.h"

namespace quill {

struct PlayValue {
  std::string_view name;
  std::string_view meaning;
  Json (*read)();
};

const std::vector<PlayValue>& PlayValues();
const PlayValue* FindPlayValue(std::string_view name);
Json ReadPlayValues();  // all of them, by name

// How a script writes a value: yes and no, whole numbers without a point.
std::string PlayText(const Json& value);
// "3", ">100", "<=2.5" or a text.
bool PlayMatches(const Json& value, std::string_view wanted);

}  // namespace quill
