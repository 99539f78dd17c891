// Whether all languages say the same, with pictures and fonts that exist, in the room that there is.
#pragma once

#include <vector>

#include "engine/object/template.h"

namespace quill {

void CheckTexts(const std::vector<const Template*>& templates);

}  // namespace quill
