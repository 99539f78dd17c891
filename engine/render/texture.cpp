#include "engine/render/texture.h"

#include <epoxy/gl.h>
#include <png.h>

#include <algorithm>

#include "engine/data/log.h"
#include "engine/render/page_file.h"
#include "engine/render/screen.h"

namespace quill {

namespace {

// Turns premultiplied colors into straight ones, as PNG files need them.
void Unpremultiply(std::vector<std::uint8_t>& pixels) {
  for (std::size_t i = 0; i + 3 < pixels.size(); i += 4)
    for (int channel = 0; channel < 3; ++channel)
      if (const int alpha = pixels[i + 3])
        pixels[i + channel] =
            static_cast<std::uint8_t>(std::min(255, (pixels[i + channel] * 255 + alpha / 2) / alpha));
}

// Repeats each byte for luminance and alpha. A single channel would need a texture swizzle, which WebGL
// lacks.
std::vector<std::uint8_t> ToLuminanceAlpha(const std::uint8_t* coverage, std::size_t count) {
  std::vector<std::uint8_t> pairs(2 * count);
  for (std::size_t i = 0; i < pairs.size(); ++i) pairs[i] = coverage[i / 2];
  return pairs;
}

}  // namespace

bool Picture::SavePng(const std::filesystem::path& path) const {
  std::vector<std::uint8_t> straight = pixels;
  Unpremultiply(straight);
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(width);
  image.height = static_cast<png_uint_32>(height);
  image.format = PNG_FORMAT_RGBA;
  if (width > 0 && height > 0 &&
      png_image_write_to_file(&image, path.c_str(), 0, straight.data(), 0, nullptr))
    return true;
  Log::Error("{} cannot be written: {}", path.string(), image.message);
  return false;
}

// --- Textures

Texture::Texture(int width, int height, TextureKind kind) : width(width), height(height), kind(kind) {}

Texture::Texture(Picture picture) : Texture(picture.width, picture.height) {
  kept = std::move(picture.pixels);
}

Texture::Texture(int width, int height, std::filesystem::path file)
    : width(width), height(height), kind(TextureKind::Colors), file(std::move(file)) {}

Texture::~Texture() {
  if (handle) Free();
}

void Texture::Free() {
  if (framebuffer) glDeleteFramebuffers(1, &framebuffer);
  glDeleteTextures(1, &handle);
  handle = framebuffer = 0;
  rowsRead = 0;
  inMemory.erase(this);
}

void Texture::DiscardLostHandles() {
  for (const Texture* each : std::exchange(inMemory, {})) {
    each->handle = each->framebuffer = 0;
    each->rowsRead = 0;
  }
}

const Texture& Texture::White() {
  static const Texture white(Picture{1, 1, {255, 255, 255, 255}});
  return white;
}

void Texture::FreeIfIdle() {
  if (!std::exchange(wasDrawn, false) && !file.empty() && handle) Free();
}

unsigned Texture::Handle() const {
  wasDrawn = true;
  if (!handle) CreateInGraphicsMemory();
  if (HasRowsToLoad()) LoadMoreRows();
  if (areMipsOutdated && !HasRowsToLoad()) {
    glBindTexture(GL_TEXTURE_2D, handle);
    glGenerateMipmap(GL_TEXTURE_2D);
    areMipsOutdated = false;
  }
  return handle;
}

void Texture::CreateInGraphicsMemory() const {
  const bool covers = kind == TextureKind::Coverage;
  glGenTextures(1, &handle);
  inMemory.insert(this);
  glBindTexture(GL_TEXTURE_2D, handle);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexImage2D(GL_TEXTURE_2D, 0, covers ? GL_LUMINANCE_ALPHA : GL_RGBA8, width, height, 0,
               covers ? GL_LUMINANCE_ALPHA : GL_RGBA, GL_UNSIGNED_BYTE, kept.empty() ? nullptr : kept.data());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipLevels ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, mipLevels);
  areMipsOutdated = mipLevels > 0;
}

void Texture::UploadNextRows(const Picture& rows) {
  if (!handle) CreateInGraphicsMemory();
  Upload(rowsRead, rows.height, rows.pixels.data());
  if (!HasRowsToLoad()) Handle();  // updates the mipmaps
}

void Texture::LoadMoreRows() const {
  const bool isLimited = loadsGradually && !Screen::IsHidden();  // hidden windows only draw screenshots
  if (isLimited && pixelsLeft <= 0) return;
  const int end = isLimited ? std::min(height, rowsRead + std::max(1, pixelsLeft / width)) : height;
  pixelsLeft -= (end - rowsRead) * width;
  const auto upload = [this](int y, int rows, const std::uint8_t* pixels) { Upload(y, rows, pixels); };
  if (!PageFile::Unpack(file, width, rowsRead, end, upload))
    Upload(0, height, std::vector<std::uint8_t>(std::size_t{4} * width * height).data());
}

void Texture::Upload(int y, int rows, const std::uint8_t* pixels) const {
  glBindTexture(GL_TEXTURE_2D, handle);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, y, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  rowsRead = y + rows;
  areMipsOutdated = mipLevels > 0;
}

unsigned Texture::Framebuffer() const {
  if (framebuffer) return framebuffer;
  Handle();
  glGenFramebuffers(1, &framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
  return framebuffer;
}

void Texture::Write(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels) {
  if (!Screen::IsOpen()) return;
  Handle();
  glBindTexture(GL_TEXTURE_2D, handle);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  const bool covers = kind == TextureKind::Coverage;
  const std::vector<std::uint8_t> pairs =
      covers ? ToLuminanceAlpha(pixels, std::size_t(partWidth) * partHeight) : std::vector<std::uint8_t>();
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, partWidth, partHeight, covers ? GL_LUMINANCE_ALPHA : GL_RGBA,
                  GL_UNSIGNED_BYTE, covers ? pairs.data() : pixels);
  areMipsOutdated = mipLevels > 0;
}

void Texture::SetMipmaps(int levels) {
  mipLevels = levels;
  areMipsOutdated = levels > 0;
  if (!handle) return;
  glBindTexture(GL_TEXTURE_2D, handle);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels);
}

Picture Texture::ReadFile(int x, int y, int partWidth, int partHeight) const {
  if (file.empty()) return {};
  const std::size_t rowLength = std::size_t{4} * partWidth;
  Picture picture{partWidth, partHeight, std::vector<std::uint8_t>(rowLength * partHeight)};
  const auto cut = [&](int top, int rows, const std::uint8_t* pixels) {
    for (int row = std::max(y, top); row < std::min(y + partHeight, top + rows); ++row)
      std::copy_n(pixels + std::size_t{4} * (std::size_t(row - top) * width + x), rowLength,
                  &picture.pixels[rowLength * (row - y)]);
  };
  return PageFile::Unpack(file, width, y, y + partHeight, cut) ? picture : Picture{};
}

}  // namespace quill
