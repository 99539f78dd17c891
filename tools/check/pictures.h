// Checks the lists in assets/art: every line of pages.txt must match a sprite, and scenery.txt must list the
// pictures of scenery and nothing that can be hit.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/object/template.h"

namespace quill {

void CheckPictureLists(const std::vector<const Template*>& templates,
                       const std::set<std::string, std::less<>>& sprites);

}  // namespace quill
