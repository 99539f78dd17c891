// Sets every translated text of the interface in every language, and tells which ones are larger than their
// frame even at the smallest size.
#pragma once

#include <vector>

#include "engine/object/template.h"

namespace quill {

void CheckTextsFit(const std::vector<const Template*>& templates);

}  // namespace quill
