// Whether all languages say the same, with pictures and fonts that exist, in the room that there is.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/object/template.h"

namespace quill {

// The bases are the templates that others build on.
void CheckTexts(const std::vector<const Template*>& templates, const std::set<std::string>& bases);

}  // namespace quill
