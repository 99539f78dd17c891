// A picture file is an SVG sheet that people can edit: every <g id="head" transform="translate(x y)"> right
// under its root is a sprite with its pivot at (x, y). Groups whose id begins with "_" are notes and aren't
// baked.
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
  double density = 0;                 // pixels per 100 units of the sheet
  std::vector<std::uint32_t> pixels;  // premultiplied, red in the lowest byte
};

// Returns the ids of the sheet's sprites.
std::vector<std::string> SpritesOf(const std::filesystem::path& file);

// Renders the named sprites, each on its own and trimmed to its visible pixels. `density` is in pixels per
// 100 units of the sheet.
std::vector<Picture> DrawSheet(const std::filesystem::path& file, const std::vector<std::string>& ids,
                               double density);

}  // namespace quill::bake
