// Checks that names used in text files and code exist: sprites, sounds, templates, texts and others.
#pragma once

#include <set>
#include <string>

#include "engine/assets/names.h"

namespace quill {

const std::set<std::string, std::less<>>& KnownSprites();

void CheckName(NameKind kind, const std::string& name, ReadContext& context);
void CheckNamesInCode();

}  // namespace quill
