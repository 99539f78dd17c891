// Small pictures of moments of play, which tests compare with what is seen now. Another machine's rounding
// passes, a missing limb doesn't.
#pragma once

#include <filesystem>

#include "engine/render/texture.h"

namespace quill::KeptPicture {

bool Save(const Picture& seen, const std::filesystem::path& file);
// If they differ, `comparison` shows from top to bottom what was kept, what is seen now, and where.
bool IsAlike(const Picture& seen, const std::filesystem::path& kept, const std::filesystem::path& comparison);

}  // namespace quill::KeptPicture
