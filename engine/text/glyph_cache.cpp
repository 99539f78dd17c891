#include "engine/text/glyph_cache.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/texture.h"
#include "engine/text/font_face.h"

namespace quill::GlyphCache {

namespace {

constexpr int pageSize = 1024;
constexpr int maxPages = 16;
constexpr int gap = 1;  // pixels between glyphs, so that texture filtering doesn't mix them

struct Key {
  const FontFace* face;
  std::uint32_t glyph;
  int size, outline;  // in 1/64 pixel
  bool operator==(const Key&) const = default;
};

struct KeyHash {
  std::size_t operator()(const Key& key) const {
    std::size_t hash = std::hash<const void*>()(key.face);
    for (const std::size_t part : {std::size_t{key.glyph}, std::size_t(key.size), std::size_t(key.outline)})
      hash = hash * 1000003 ^ part;
    return hash;
  }
};

// A texture that is filled row by row.
struct Page {
  std::unique_ptr<Texture> texture = std::make_unique<Texture>(pageSize, pageSize, TextureKind::Coverage);
  int x = 0, y = 0, rowHeight = 0;

  bool FindSpace(int width, int height) {
    if (x + width > pageSize) {
      x = 0;
      y += rowHeight;
      rowHeight = 0;
    }
    return x + width <= pageSize && y + height <= pageSize;
  }
};

std::unordered_map<Key, CachedGlyph, KeyHash> pictures;
std::vector<Page> pages;
int clearCount = 0;

CachedGlyph Store(const FT_Bitmap& bitmap, int left, int top) {
  const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
  if (width == 0 || height == 0 || width + gap > pageSize || height + gap > pageSize) return {};
  if (pages.empty() || !pages.back().FindSpace(width + gap, height + gap)) {
    pages.emplace_back();
    pages.back().FindSpace(width + gap, height + gap);
  }
  Page& page = pages.back();

  std::vector<std::uint8_t> pixels(std::size_t(width) * height);
  for (int row = 0; row < height; ++row)
    std::copy_n(bitmap.buffer + row * bitmap.pitch, width, pixels.data() + std::size_t(row) * width);
  page.texture->Write(page.x, page.y, width, height, pixels.data());

  constexpr float step = 1.0f / pageSize;
  const CachedGlyph picture{page.texture.get(),
                            {page.x * step, page.y * step, (page.x + width) * step, (page.y + height) * step},
                            {{double(left), double(top - height)}, {double(left + width), double(top)}}};
  page.x += width + gap;
  page.rowHeight = std::max(page.rowHeight, height + gap);
  return picture;
}

// Twice the signed area of a contour, approximated by its points. Holes, as in "o", have the opposite sign of
// outer contours.
double AreaOf(const FT_Outline& outline, int first, int last) {
  double area = 0;
  for (int i = first, before = last; i <= last; before = i++)
    area += double(outline.points[before].x) * outline.points[i].y -
            double(outline.points[i].x) * outline.points[before].y;
  return area;
}

// Removes holes that are narrower than the outline to be drawn. The stroker would turn them inside out.
void RemoveNarrowHoles(FT_Outline& outline, double growth) {
  const bool outerIsPositive = FT_Outline_Get_Orientation(&outline) == FT_ORIENTATION_POSTSCRIPT;
  int first = 0, kept = 0, keptPoints = 0;
  for (int contour = 0; contour < outline.n_contours; ++contour) {
    const int last = outline.contours[contour];
    FT_Pos left = outline.points[first].x, right = left, below = outline.points[first].y, top = below;
    for (int i = first; i <= last; ++i) {
      left = std::min(left, outline.points[i].x);
      right = std::max(right, outline.points[i].x);
      below = std::min(below, outline.points[i].y);
      top = std::max(top, outline.points[i].y);
    }
    const bool isHole = (AreaOf(outline, first, last) > 0) != outerIsPositive;
    constexpr double tooNarrow = 2.4;
    if (!isHole || std::min(right - left, top - below) > growth * tooNarrow) {
      std::copy(outline.points + first, outline.points + last + 1, outline.points + keptPoints);
      std::copy(outline.tags + first, outline.tags + last + 1, outline.tags + keptPoints);
      keptPoints += last - first + 1;
      outline.contours[kept++] = static_cast<short>(keptPoints - 1);
    }
    first = last + 1;
  }
  outline.n_contours = static_cast<short>(kept);
  outline.n_points = static_cast<short>(keptPoints);
}

void Thicken(FT_Glyph& glyph, FT_Library library, int by) {
  FT_Stroker stroker = nullptr;
  FT_Stroker_New(library, &stroker);
  FT_Stroker_Set(stroker, by, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
  FT_Stroker_Done(stroker);
}

CachedGlyph RenderGlyph(const Key& key) {
  const FT_Face face = key.face->DrawingHandle();
  const auto size = static_cast<FT_F26Dot6>(std::lround(key.size * key.face->scale));
  if (FT_Set_Char_Size(face, 0, size, 72, 72) ||
      FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
    return {};
  const int growth = key.outline + static_cast<int>(std::lround(key.size * key.face->bolder));
  const bool grows = growth > 0 && face->glyph->format == FT_GLYPH_FORMAT_OUTLINE;
  if (grows) RemoveNarrowHoles(face->glyph->outline, growth);
  FT_Glyph glyph = nullptr;
  if (FT_Get_Glyph(face->glyph, &glyph)) return {};
  if (grows) Thicken(glyph, face->glyph->library, growth);
  CachedGlyph picture;
  if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    picture = Store(drawn->bitmap, drawn->left, drawn->top);
  }
  FT_Done_Glyph(glyph);
  return picture;
}

}  // namespace

CachedGlyph Get(const FontFace& face, std::uint32_t glyph, double pixelSize, double outline) {
  const Key key{&face, glyph, static_cast<int>(std::lround(pixelSize * 64)),
                static_cast<int>(std::lround(outline * 64))};
  const auto [found, isNew] = pictures.try_emplace(key);
  if (isNew) found->second = RenderGlyph(key);
  return found->second;
}

void ClearIfStale() {
  const bool areLost = !pages.empty() && !pages.front().texture->IsInGraphicsMemory();
  if (static_cast<int>(pages.size()) <= maxPages && !areLost) return;
  pictures.clear();
  pages.clear();
  ++clearCount;
}

int ClearCount() { return clearCount; }

}  // namespace quill::GlyphCache
