#include "engine/render/page_file.h"

#include <zstd.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "engine/data/log.h"

namespace quill::PageFile {

namespace {

// Compression level for zstd. Files are a quarter smaller than with the default of 3; 19 would take three
// times as long.
constexpr int level = 17;

std::string ReadAll(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary | std::ios::ate);
  if (!stream) return {};
  std::string bytes(static_cast<std::size_t>(stream.tellg()), '\0');
  stream.seekg(0).read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  return bytes;
}

}  // namespace

std::string Pack(const std::uint8_t* pixels, int width, int height) {
  std::string packed, frame;
  for (int y = 0; y < height; y += stripRows) {
    const std::size_t size = std::size_t{4} * width * std::min(stripRows, height - y);
    frame.resize(ZSTD_compressBound(size));
    const std::size_t length = ZSTD_compress(frame.data(), frame.size(), pixels, size, level);
    if (ZSTD_isError(length)) throw std::runtime_error(ZSTD_getErrorName(length));
    packed.append(frame, 0, length);
    pixels += size;
  }
  return packed;
}

bool Unpack(const std::filesystem::path& file, int width, int top, int bottom, const TakeStrip& take) {
  const std::string packed = ReadAll(file);
  std::string_view rest = packed;
  const std::size_t row = std::size_t{4} * width;
  std::vector<std::uint8_t> strip(row * stripRows);
  for (int y = 0; y < bottom; y += stripRows) {
    const std::size_t length = ZSTD_findFrameCompressedSize(rest.data(), rest.size());
    const bool isWanted = y + stripRows > top && !ZSTD_isError(length);
    const std::size_t size =
        isWanted ? ZSTD_decompress(strip.data(), strip.size(), rest.data(), length) : length;
    if (ZSTD_isError(size)) {
      Log::Error("{} cannot be read: {}", file.string(), ZSTD_getErrorName(size));
      return false;
    }
    if (isWanted) take(y, static_cast<int>(size / row), strip.data());
    rest.remove_prefix(length);
  }
  return true;
}

}  // namespace quill::PageFile
