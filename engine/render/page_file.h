// An atlas page's pixels, packed: strips of rows, one zstd frame each, so that a part is had without the
// rest.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

namespace quill::PageFile {

constexpr int stripRows = 128;

std::string Pack(const std::uint8_t* pixels, int width, int height);

using TakeStrip = std::function<void(int y, int rows, const std::uint8_t* pixels)>;

// Gives `take` every strip that holds rows from `top` to below `bottom`. False, with a line in the log, when
// the file is missing or broken.
bool Unpack(const std::filesystem::path& file, int width, int top, int bottom, const TakeStrip& take);

}  // namespace quill::PageFile
