#include "engine/render/page_file.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/render/texture.h"

namespace quill {
namespace {

TEST(PageFile, ReadsAPartThatSpansSeveralStrips) {
  constexpr int width = 7, height = 300;
  std::vector<std::uint8_t> pixels;
  for (int i = 0; i < width * height; ++i)
    for (const int each : {i, i / 256, 0, 255}) pixels.push_back(static_cast<std::uint8_t>(each));
  const auto file = std::filesystem::path(testing::TempDir()) / "page.zst";
  std::ofstream(file, std::ios::binary) << PageFile::Pack(pixels.data(), width, height);

  const Picture part = Texture(width, height, file).ReadFile(2, 120, 3, 150);
  ASSERT_EQ(part.pixels.size(), 4u * 3 * 150);
  for (int row = 0; row < 150; ++row) {
    const int first = (120 + row) * width + 2;
    ASSERT_EQ(part.pixels[12 * row] + 256 * part.pixels[12 * row + 1], first);
  }

  std::filesystem::resize_file(file, std::filesystem::file_size(file) - 1);
  EXPECT_TRUE(Texture(width, height, file).ReadFile(0, 0, width, height).pixels.empty());
  std::filesystem::remove(file);
}

}  // namespace
}  // namespace quill
