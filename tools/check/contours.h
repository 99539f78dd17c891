// Ink is for what can be hit. Finds scenery that still has it, and things with a body that have lost it.
#pragma once

#include <vector>

#include "engine/object/template.h"

namespace quill {

void CheckContours(const std::vector<const Template*>& templates);

}  // namespace quill
