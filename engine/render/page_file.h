// The file format of atlas pages: strips of rows, each compressed as its own zstd frame, so that a part can
// be read without the rest.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

namespace quill::PageFile {

constexpr int stripRows = 128;

std::string Pack(const std::uint8_t* pixels, int width, int height);

using TakeStrip = std::function<void(int y, int rows, const std::uint8_t* pixels)>;

// Passes every strip that overlaps the rows from `top` to `bottom` (exclusive) to `take`. Logs an error and
// returns false when the file is missing or broken.
bool Unpack(const std::filesystem::path& file, int width, int top, int bottom, const TakeStrip& take);

}  // namespace quill::PageFile
