#include "engine/text/glyph_pictures.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H

#include <polyclipping/clipper.hpp>

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/texture.h"
#include "engine/text/font_face.h"

namespace quill::GlyphPictures {

namespace {

constexpr int pageSize = 1024;
constexpr int mostPages = 16;
constexpr int gap = 1;  // between neighbours, so that none bleeds into the other

struct Key {
  const FontFace* face;
  std::uint32_t glyph;
  int size, outline;  // in 64ths of a pixel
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

// A texture that fills up row by row.
struct Page {
  std::unique_ptr<Texture> texture = std::make_unique<Texture>(pageSize, pageSize, TextureKind::Coverage);
  int x = 0, y = 0, rowHeight = 0;

  bool MakeRoom(int width, int height) {
    if (x + width > pageSize) {
      x = 0;
      y += rowHeight;
      rowHeight = 0;
    }
    return x + width <= pageSize && y + height <= pageSize;
  }
};

std::unordered_map<Key, GlyphPicture, KeyHash> pictures;
std::vector<Page> pages;

GlyphPicture Store(const FT_Bitmap& bitmap, int left, int top) {
  const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
  if (width == 0 || height == 0 || width + gap > pageSize || height + gap > pageSize) return {};
  if (pages.empty() || !pages.back().MakeRoom(width + gap, height + gap)) {
    pages.emplace_back();
    pages.back().MakeRoom(width + gap, height + gap);
  }
  Page& page = pages.back();

  std::vector<std::uint8_t> pixels(std::size_t(width) * height);
  for (int row = 0; row < height; ++row)
    std::copy_n(bitmap.buffer + row * bitmap.pitch, width, pixels.data() + std::size_t(row) * width);
  page.texture->Write(page.x, page.y, width, height, pixels.data());

  constexpr float step = 1.0f / pageSize;
  const GlyphPicture picture{
      page.texture.get(),
      {page.x * step, page.y * step, (page.x + width) * step, (page.y + height) * step},
      {{double(left), double(top - height)}, {double(left + width), double(top)}}};
  page.x += width + gap;
  page.rowHeight = std::max(page.rowHeight, height + gap);
  return picture;
}

// --- Outlines. A stroker would leave holes where a letter's eye is narrower than the outline.

constexpr int finer = 16;  // steps in a 64th of a pixel, for exact corners

ClipperLib::Paths PolygonsOf(FT_Outline& outline) {
  ClipperLib::Paths polygons;
  const auto add = [](const FT_Vector* to, void* into) {
    static_cast<ClipperLib::Paths*>(into)->back().emplace_back(to->x * finer, to->y * finer);
    return 0;
  };
  const auto curve = [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* into) {
    ClipperLib::Path& path = static_cast<ClipperLib::Paths*>(into)->back();
    const ClipperLib::IntPoint from = path.back();
    constexpr int steps = 8;
    for (int i = 1; i <= steps; ++i) {
      const double t = double(i) / steps, u = 1 - t;
      const auto at = [&](double p0, double p1, double p2, double p3) {
        return std::llround(u * u * u * p0 +
                            finer * (3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3));
      };
      path.emplace_back(at(from.X, a->x, b->x, to->x), at(from.Y, a->y, b->y, to->y));
    }
    return 0;
  };
  FT_Outline_Funcs calls{};
  calls.move_to = [](const FT_Vector* to, void* into) {
    static_cast<ClipperLib::Paths*>(into)->emplace_back(1,
                                                        ClipperLib::IntPoint(to->x * finer, to->y * finer));
    return 0;
  };
  calls.line_to = add;
  calls.cubic_to = curve;
  calls.conic_to = [](const FT_Vector* middle, const FT_Vector* to, void* into) {
    ClipperLib::Path& path = static_cast<ClipperLib::Paths*>(into)->back();
    const ClipperLib::IntPoint from = path.back();
    constexpr int steps = 6;
    for (int i = 1; i <= steps; ++i) {
      const double t = double(i) / steps, u = 1 - t;
      const auto at = [&](double p0, double p1, double p2) {
        return std::llround(u * u * p0 + finer * (2 * u * t * p1 + t * t * p2));
      };
      path.emplace_back(at(from.X, middle->x, to->x), at(from.Y, middle->y, to->y));
    }
    return 0;
  };
  FT_Outline_Decompose(&outline, &calls, &polygons);
  return polygons;
}

GlyphPicture Fill(FT_Library library, const ClipperLib::Paths& polygons) {
  int points = 0;
  for (const auto& each : polygons) points += static_cast<int>(each.size());
  FT_Outline outline;
  if (points == 0 || points > 0x7FFF || FT_Outline_New(library, points, polygons.size(), &outline)) return {};
  int point = 0;
  for (std::size_t i = 0; i < polygons.size(); ++i) {
    for (const auto& each : polygons[i]) {
      outline.points[point] = {each.X / finer, each.Y / finer};
      outline.tags[point++] = FT_CURVE_TAG_ON;
    }
    outline.contours[i] = static_cast<short>(point - 1);
  }
  FT_BBox box;
  FT_Outline_Get_CBox(&outline, &box);
  const int left = static_cast<int>(box.xMin >> 6), below = static_cast<int>(box.yMin >> 6);
  const int right = static_cast<int>((box.xMax + 63) >> 6), top = static_cast<int>((box.yMax + 63) >> 6);
  FT_Outline_Translate(&outline, -left * 64, -below * 64);
  std::vector<unsigned char> pixels(std::size_t(right - left) * (top - below));
  FT_Bitmap bitmap{};
  bitmap.width = right - left;
  bitmap.rows = top - below;
  bitmap.pitch = right - left;
  bitmap.buffer = pixels.data();
  bitmap.num_grays = 256;
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  FT_Outline_Get_Bitmap(library, &outline, &bitmap);
  FT_Outline_Done(library, &outline);
  return Store(bitmap, left, top);
}

GlyphPicture Grown(FT_Outline& outline, FT_Library library, int by) {
  ClipperLib::Paths whole, grown;
  ClipperLib::SimplifyPolygons(PolygonsOf(outline), whole, ClipperLib::pftNonZero);
  ClipperLib::ClipperOffset offset(2, 6 * finer);  // arcs within a tenth of a pixel
  offset.AddPaths(whole, ClipperLib::jtRound, ClipperLib::etClosedPolygon);
  offset.Execute(grown, double(by) * finer);
  return Fill(library, grown);
}

GlyphPicture Make(const Key& key) {
  const FT_Face face = key.face->Drawing();
  const auto size = static_cast<FT_F26Dot6>(std::lround(key.size * key.face->scale));
  if (FT_Set_Char_Size(face, 0, size, 72, 72) ||
      FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
    return {};
  const FT_GlyphSlot glyph = face->glyph;
  const int growth = key.outline + static_cast<int>(std::lround(key.size * key.face->bolder));
  if (growth > 0 && glyph->format == FT_GLYPH_FORMAT_OUTLINE)
    return Grown(glyph->outline, glyph->library, growth);
  if (FT_Render_Glyph(glyph, FT_RENDER_MODE_NORMAL)) return {};
  return Store(glyph->bitmap, glyph->bitmap_left, glyph->bitmap_top);
}

}  // namespace

GlyphPicture Of(const FontFace& face, std::uint32_t glyph, double pixelSize, double outline) {
  const Key key{&face, glyph, static_cast<int>(std::lround(pixelSize * 64)),
                static_cast<int>(std::lround(outline * 64))};
  const auto [found, isNew] = pictures.try_emplace(key);
  if (isNew) found->second = Make(key);
  return found->second;
}

void Tidy() {
  if (static_cast<int>(pages.size()) <= mostPages) return;
  pictures.clear();
  pages.clear();
}

}  // namespace quill::GlyphPictures
