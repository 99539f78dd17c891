// Pictures in main memory and textures in graphics memory.
#pragma once

#include <cstdint>
#include <filesystem>
#include <set>
#include <vector>

namespace quill {

// Rows from the top, four bytes per pixel: red, green, blue, alpha. Colors are premultiplied.
struct Picture {
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> pixels;

  bool SavePng(const std::filesystem::path& file) const;
};

enum class TextureKind {
  Colors,    // like a Picture
  Coverage,  // one byte of opacity per pixel, such as glyphs; drawn in white
};

// A texture that can be drawn. Without a window it has a size but no pixels.
class Texture {
 public:
  Texture(int width, int height, TextureKind kind = TextureKind::Colors);
  explicit Texture(Picture picture);  // for small pictures: the texture keeps a copy in main memory
  // An atlas page. Its file is loaded when the texture is first drawn.
  Texture(int width, int height, std::filesystem::path file);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  static const Texture& White();  // one white pixel, for plain colors

  int Width() const { return width; }
  int Height() const { return height; }

  // Replaces a rectangle of pixels; x and y count from the top left.
  void Write(int x, int y, int width, int height, const std::uint8_t* pixels);
  // Sets the number of mipmap levels, for drawing at less than half size. They are updated after every write.
  void SetMipmaps(int levels);
  // An atlas page may be loaded ahead of time in pieces from the top: ReadFile on another thread, then
  // UploadNextRows. Drawing the texture loads whatever is still missing.
  bool HasRowsToLoad() const { return !file.empty() && rowsRead < height; }
  // False for a page whose content pack hasn't been downloaded yet.
  bool IsFileHere() const { return std::filesystem::exists(file); }
  int RowsRead() const { return rowsRead; }
  // While a loading screen covers the picture, missing pages are loaded over several frames, not all at once.
  static void SetLoadsGradually(bool on) { loadsGradually = on; }
  // True if the last frame couldn't load all pages that it needed.
  static bool ArePagesStillLoading() { return arePagesStillLoading; }
  void UploadNextRows(const Picture& rows);
  // Frees an atlas page's graphics memory if it hasn't been drawn since the last call. Drawing reloads it.
  void FreeIfIdle();
  // Call this when the graphics context is lost, as happens on phones. Atlas pages and textures made from a
  // Picture are restored when drawn; pixels from Write() are lost.
  static void DiscardLostHandles();
  bool IsInGraphicsMemory() const { return handle; }
  // Reads a part of an atlas page's file; works without a window. Empty when there is no file.
  Picture ReadFile(int x, int y, int partWidth, int partHeight) const;

 private:
  friend class Painter;

  unsigned Handle() const;  // creates the texture if necessary
  void CreateInGraphicsMemory() const;
  void Free();
  void LoadMoreRows() const;
  void Upload(int y, int rows, const std::uint8_t* pixels) const;
  unsigned Framebuffer() const;

  static constexpr int pixelsAtOnce = 1 << 20;  // limit per frame for SetLoadsGradually()
  inline static bool loadsGradually = false;
  inline static int pixelsLeft = pixelsAtOnce;  // how many of `pixelsAtOnce` this frame may still load
  inline static bool arePagesStillLoading = false;
  inline static std::set<const Texture*> inMemory;  // textures that exist in graphics memory

  int width;
  int height;
  TextureKind kind;
  std::filesystem::path file;
  std::vector<std::uint8_t> kept;
  int mipLevels = 0;
  mutable unsigned handle = 0;
  mutable int rowsRead = 0;  // rows of the file that have been loaded
  mutable unsigned framebuffer = 0;
  mutable bool areMipsOutdated = false;
  mutable bool wasDrawn = false;
};

}  // namespace quill
