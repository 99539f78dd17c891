// Pixels on their way to and from the screen.
#pragma once

#include <cstdint>
#include <filesystem>
#include <set>
#include <vector>

namespace quill {

// Rows from the top, four bytes a pixel: red, green, blue, alpha, colours multiplied by alpha.
struct Picture {
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> pixels;

  bool SavePng(const std::filesystem::path& file) const;
};

enum class TextureKind {
  Colors,    // as in a Picture
  Coverage,  // one byte a pixel, such as glyphs: white, more or less opaque
};

// A picture that can be drawn. Without a window it keeps its size and forgets its pixels.
class Texture {
 public:
  Texture(int width, int height, TextureKind kind = TextureKind::Colors);
  explicit Texture(Picture picture);  // a small one, which it keeps
  // An atlas page, which is unpacked when the texture is first drawn.
  Texture(int width, int height, std::filesystem::path file);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  static const Texture& White();  // for plain colours

  int Width() const { return width; }
  int Height() const { return height; }

  // Replaces a rectangle, counted from the top left.
  void Write(int x, int y, int width, int height, const std::uint8_t* pixels);
  // Smaller copies for drawing at less than half size; they are renewed after every write.
  void SetMipmaps(int levels);
  // A page may be unpacked ahead of time, piece by piece from the top, on another thread with ReadFile. What
  // is missing when it is drawn is read then.
  bool IsWaiting() const { return !file.empty() && rowsRead < height; }
  bool IsFileHere() const { return std::filesystem::exists(file); }  // a page's files come while it is played
  int RowsRead() const { return rowsRead; }
  // While nobody sees what is drawn, pages that are missing come in over several frames.
  static void SetCovered(bool on) { isCovered = on; }
  static bool AreSomeMissing() { return areSomeMissing; }  // the last frame had no time for more
  void TakeNextRows(const Picture& rows);
  // Gives back the graphics memory of a file that was not drawn since the last call. It is read again when it
  // is.
  void DropIfIdle();
  // Phones take the graphics memory away and give another one later. Files and pictures come back when they
  // are drawn; what was written is gone.
  static void ForgetAll();
  bool IsBlank() const { return !name; }
  // A part of the file that the texture comes from, also without a window; empty where there is none.
  Picture ReadFile(int x, int y, int partWidth, int partHeight) const;

 private:
  friend class Painter;

  unsigned Name() const;  // makes the texture where it does not exist yet
  void Make() const;
  void Free();
  void LoadRest() const;
  void Upload(int y, int rows, const std::uint8_t* pixels) const;
  unsigned Framebuffer() const;

  static constexpr int pixelsAtOnce = 1 << 20;  // in a frame that is covered
  inline static bool isCovered = false;
  inline static int pixelsLeft = pixelsAtOnce;  // for this frame
  inline static bool areSomeMissing = false;
  inline static std::set<const Texture*> inMemory;  // the graphics'

  int width;
  int height;
  TextureKind kind;
  std::filesystem::path file;
  std::vector<std::uint8_t> kept;
  int mipLevels = 0;
  mutable unsigned name = 0;
  mutable int rowsRead = 0;  // of the file
  mutable unsigned framebuffer = 0;
  mutable bool mipsAreOld = false;
  mutable bool wasDrawn = false;
};

}  // namespace quill
