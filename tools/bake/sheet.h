// A picture file is a sheet that people can read: every <g id="head" transform="translate(x y)"> right under
// its root is a sprite with its pivot at (x, y). Groups whose id begins with "_" are notes for readers.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace quill::bake {

struct Picture {
  std::string name;
  int width = 0;
  int height = 0;
  std::array<double, 2> pivot{};               // from the top left, y down
  std::optional<std::array<double, 4>> slice;  // left, top, right, bottom
  std::optional<std::array<double, 2>> fill;
  double density = 0;                 // pixels for 100 units of the sheet
  std::vector<std::uint32_t> pixels;  // premultiplied, red in the lowest byte
};

// The ids of a sheet's sprites.
std::vector<std::string> SpritesOf(const std::filesystem::path& file);

// Draws the named sprites, each alone and cut to what can be seen of it.
std::vector<Picture> DrawSheet(const std::filesystem::path& file, const std::vector<std::string>& ids,
                               double density);

}  // namespace quill::bake
