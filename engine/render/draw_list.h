// Collects everything that a frame draws as triangles in few batches. Renderers, canvases and texts draw
// through it, back to front.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/data/affine.h"
#include "engine/data/color.h"
#include "engine/data/polygon.h"
#include "engine/render/material.h"
#include "engine/render/sprite.h"
#include "engine/render/texture.h"

namespace quill {

// A corner of a mesh that somebody else keeps.
struct MeshVertex {
  float x = 0, y = 0;
  float u = 0, v = 0;                // 0 to 1 from the texture's top left
  std::uint32_t color = 0xffffffff;  // see PackColor
};

std::uint32_t PackColor(const Color& color);

constexpr Color Premultiplied(const Color& color) {
  return {color.r * color.a, color.g * color.a, color.b * color.a, color.a};
}
// What a colour makes of one that it is laid over; all three are premultiplied.
constexpr Color Over(const Color& upper, const Color& lower) {
  const float rest = 1 - upper.a;
  return {upper.r + lower.r * rest, upper.g + lower.g * rest, upper.b + lower.b * rest,
          upper.a + lower.a * rest};
}

class DrawList {
 public:
  // A rectangle of a texture, stretched over an area; `place` takes the area's points to where they are
  // drawn. No texture: plain colour.
  void Quad(const Texture& texture, const Uv& uv, const Rect& area, const Affine& place, const Color& color,
            const Material& material = {});
  // The same with a colour for each corner: lower left, lower right, upper right, upper left.
  void Quad(const Texture& texture, const Uv& uv, const Rect& area, const Affine& place,
            const std::array<Color, 4>& colors);
  // One colour without a texture. Where it fills the view, such as the dimming behind a popup, what lies
  // below is drawn in other colours instead: that costs no pixels.
  void Fill(const Rect& area, const Affine& place, const Color& color);

  // A sprite as a whole over an area, without the parts of its box that are empty.
  void Whole(const Sprite& sprite, const Rect& area, const Affine& place, const Color& color,
             const Material& material = {});
  // A sprite stretched over an area; its borders keep their size where it has any.
  void Stretched(const Sprite& sprite, const Rect& area, const Affine& place, const Color& color,
                 const Material& material = {}, double borderScale = 1);
  // A sprite repeated from the area's lower left corner.
  void Tiled(const Sprite& sprite, const Rect& area, const Affine& place, const Color& color,
             const Material& material = {});

  // Triangles: three indices each. The corners lie in the box; their u and v run over `uv`.
  void Mesh(const Texture& texture, std::span<const MeshVertex> corners,
            std::span<const std::uint16_t> triangles, const Rect& box, const Affine& place,
            const Color& color, const Material& material = {}, const Uv& uv = {});

  // Until the matching pop, only what lies in the rectangle is drawn. Clips narrow one another.
  void PushClip(const Rect& area);
  void PopClip();

  // What follows shows only within these convex shapes, or only beside them.
  void SetMask(std::vector<Polygon> shapes, bool showsWithin);
  void EndMask() { mask.reset(); }

  // What follows is not drawn there: something later covers it. An empty area ends that.
  void Hide(const Rect& area) { hidden = area; }
  const Rect& Hidden() const { return hidden; }

  // What follows is multiplied by it, unless it glows.
  void SetShade(const Color& color) {
    if (color == shadeColor) return;
    shadeColor = color;
    shade = PackColor(color);
  }

  // Whether anything in this box can come into the picture.
  bool Sees(const Rect& box) const { return !IsHidden(box); }

  // --- For whoever draws the frame
  // In one batch: every pixel has to ask which one is its own. A processor draws with two in less than half
  // the time that it takes with eight, and a busy scene still needs only some forty calls.
  static constexpr int mostTextures = 2;
  void Begin(const Rect& newView);
  // Lays a colour, which is premultiplied, over all that was drawn so far.
  void LayOver(const Color& color);
  const Color& Veil() const { return veil; }  // all of them, for whatever was painted before this list
  int TriangleCount() const { return static_cast<int>(indices.size() / 3); }

 private:
  friend class Painter;
  static constexpr Color noVeil{0, 0, 0, 0};

  struct Vertex {
    float x, y, u, v;
    std::uint32_t color;
    std::uint8_t slot, shader;
    std::uint16_t amount;
    std::uint32_t materialColor;
  };
  // What one call to the graphics driver draws.
  struct Batch {
    std::array<const Texture*, mostTextures> textures{};
    int textureCount = 0;
    std::size_t firstIndex = 0;
    Color veil = noVeil;
  };

  std::uint8_t SlotOf(const Texture& texture);
  Vertex Plain(const Color& color, const Material& material) const;
  // What can't be seen asks for no slot: its page may stay on the disk.
  bool IsHidden(const Rect& box) const;
  // From the lower left one, counterclockwise.
  static std::array<Vertex, 4> Corners(const Vertex& plain, const Uv& uv, const Rect& area,
                                       const Affine& place);
  void AddQuad(const Texture& texture, std::array<Vertex, 4> corners, const Rect& box);
  void AddTriangle(std::size_t a, std::size_t b, std::size_t c);
  void AddClipped(std::span<const Vertex> polygon);
  void AddMasked(const std::vector<Vertex>& polygon);
  void AddConvex(const std::vector<Vertex>& polygon);
  void AddBeside(const Rect& cover, std::span<const Vertex> polygon);
  bool IsCut(const Rect& box) const;  // by a clip, a mask, or what is hidden

  Rect view, hidden;
  Color shadeColor;
  std::uint32_t shade = ~0u;
  Color veil = noVeil;
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Batch> batches;
  std::vector<Rect> clips;
  std::optional<std::vector<Polygon>> mask;
  std::vector<Rect> maskBoxes;  // of its shapes
  bool showsWithinMask = false;
};

}  // namespace quill
