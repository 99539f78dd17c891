// Compares screenshots with small reference pictures in tests. Tolerates rounding differences between
// machines, but detects a missing limb.
#pragma once

#include <filesystem>

namespace quill {
struct Picture;
}

namespace quill::ReferencePicture {

bool Save(const Picture& seen, const std::filesystem::path& file);
// If the pictures differ, saves the reference, the current picture and a map of the differences to
// `comparison`, from top to bottom.
bool Matches(const Picture& seen, const std::filesystem::path& kept, const std::filesystem::path& comparison);

}  // namespace quill::ReferencePicture
