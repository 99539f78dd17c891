// Whether the figures' files lead somewhere.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/object/template.h"

namespace quill {

// Asked first: thousands of templates would complain about the same clip.
bool AreFiguresWhole();

// What their reader passes over: a rig's clips serve many figures, and none has all that they move, show and
// call.
void CheckRigs(const std::vector<const Template*>& templates,
               const std::set<std::string, std::less<>>& sprites);

}  // namespace quill
