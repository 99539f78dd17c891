// Checks the translations: every language has the same texts, their pictures and fonts exist, and they fit
// their labels.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/object/template.h"

namespace quill {

// `bases` are the names of templates that other templates are based on.
void CheckTexts(const std::vector<const Template*>& templates, const std::set<std::string>& bases);

}  // namespace quill
