// What the lists in assets/art say of pictures: that each line is of use, and that ink is for what can be
// hit.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/object/template.h"

namespace quill {

void CheckPictureLists(const std::vector<const Template*>& templates,
                       const std::set<std::string, std::less<>>& sprites);

}  // namespace quill
