// Collects a frame's triangles, back to front, in a few batches. All renderers, canvases and texts use it.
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

namespace quill {

class Texture;

// A vertex of a mesh that the caller keeps.
struct MeshVertex {
  float x = 0, y = 0;
  float u = 0, v = 0;                // 0 to 1 from the texture's top left
  std::uint32_t color = 0xffffffff;  // see PackColor
};

std::uint32_t PackColor(const Color& color);

constexpr Color Premultiplied(const Color& color) {
  return {color.r * color.a, color.g * color.a, color.b * color.a, color.a};
}
// Alpha-blends `upper` over `lower`. Arguments and result are premultiplied.
constexpr Color AlphaBlend(const Color& upper, const Color& lower) {
  const float rest = 1 - upper.a;
  return {upper.r + lower.r * rest, upper.g + lower.g * rest, upper.b + lower.b * rest,
          upper.a + lower.a * rest};
}

class DrawList {
 public:
  // Draws a rectangle of a texture, stretched over `area`. `transform` transforms the area to where it is
  // drawn. Use Texture::White() for a plain color.
  void DrawQuad(const Texture& texture, const Uv& uv, const Rect& area, const Affine& transform,
                const Color& color, const Material& material = {});
  // Draws a rectangle with one color per corner: lower left, lower right, upper right, upper left.
  void DrawQuad(const Texture& texture, const Uv& uv, const Rect& area, const Affine& transform,
                const std::array<Color, 4>& colors);
  // Draws a plain rectangle. One that fills the view, such as the dimming behind a popup, costs no overdraw:
  // everything below it is drawn in darker colors instead.
  void DrawRect(const Rect& area, const Affine& transform, const Color& color);

  // Draws a whole sprite over `area`, leaving out the transparent parts outside its outline.
  void DrawSprite(const Sprite& sprite, const Rect& area, const Affine& transform, const Color& color,
                  const Material& material = {});
  // Draws a sprite stretched over `area`. Nine-slice borders keep their size.
  void DrawNineSlice(const Sprite& sprite, const Rect& area, const Affine& transform, const Color& color,
                     const Material& material = {}, double borderScale = 1);
  // Draws a sprite repeatedly, starting at the lower left corner of `area`.
  void DrawTiled(const Sprite& sprite, const Rect& area, const Affine& transform, const Color& color,
                 const Material& material = {});

  // Draws triangles, three indices each. All corners must lie in `box`. Their u and v, 0 to 1, map to `uv`.
  void DrawMesh(const Texture& texture, std::span<const MeshVertex> corners,
                std::span<const std::uint16_t> triangles, const Rect& box, const Affine& transform,
                const Color& color, const Material& material = {}, const Uv& uv = {});

  // Clips everything drawn until the matching PopClip. Nested clips intersect.
  void PushClip(const Rect& area);
  void PopClip();

  // Clips everything drawn until EndMask to the inside, or to the outside, of these convex shapes.
  void SetMask(std::vector<Polygon> shapes, bool showsWithin);
  void EndMask() { mask.reset(); }

  // Stops drawing in this area, because something opaque will cover it later. An empty area ends that.
  void SetOccludedArea(const Rect& area) { occludedArea = area; }
  const Rect& OccludedArea() const { return occludedArea; }

  // Multiplies the colors of everything drawn from now on, except for the Glow shader.
  void SetColorMultiplier(const Color& color) {
    if (color == colorMultiplier) return;
    colorMultiplier = color;
    shade = PackColor(color);
  }

  // False when nothing in this box can be visible.
  bool IsVisible(const Rect& box) const { return !IsOutsideOrCovered(box); }

  // --- For the code that draws the frame
  // Textures per batch. The shader selects one of them for every pixel: software rendering takes less than
  // half as long with two as with eight, and a busy scene still needs only some forty draw calls.
  static constexpr int maxTexturesPerBatch = 2;
  void Begin(const Rect& newView);
  // Blends a premultiplied color over everything drawn so far.
  void CoverWithColor(const Color& color);
  // The combination of all colors given to CoverWithColor. They also cover what was painted before this list,
  // so the earlier lists must be covered with the same color.
  const Color& CombinedOverlay() const { return overlay; }
  int TriangleCount() const { return static_cast<int>(indices.size() / 3); }

 private:
  friend class Painter;
  static constexpr Color noOverlay{0, 0, 0, 0};

  struct Vertex {
    float x, y, u, v;
    std::uint32_t color;
    std::uint8_t slot, shader;
    std::uint16_t amount;
    std::uint32_t materialColor;
  };
  // One draw call.
  struct Batch {
    std::array<const Texture*, maxTexturesPerBatch> textures{};
    int textureCount = 0;
    std::size_t firstIndex = 0;
    Color overlay = noOverlay;
  };

  std::uint8_t AssignSlot(const Texture& texture);
  Vertex MakeVertex(const Color& color, const Material& material) const;
  // True when nothing in the box is visible. Callers then skip AssignSlot, so that the page needn't be
  // loaded.
  bool IsOutsideOrCovered(const Rect& box) const;
  // The corners of `area`, counterclockwise from the lower left.
  static std::array<Vertex, 4> Corners(const Vertex& plain, const Uv& uv, const Rect& area,
                                       const Affine& transform);
  void AddQuad(const Texture& texture, std::array<Vertex, 4> corners, const Rect& box);
  void AddTriangle(std::size_t a, std::size_t b, std::size_t c);
  void ClipAndAdd(std::span<const Vertex> polygon);
  void ApplyMaskAndAdd(const std::vector<Vertex>& polygon);
  void AddConvex(const std::vector<Vertex>& polygon);
  void AddUncoveredParts(const Rect& cover, std::span<const Vertex> polygon);
  bool NeedsClipping(const Rect& box) const;  // by a clip, a mask or the occluded area
  // True if ClipAndAdd would cut through the box. Triangles there must be clipped even if they are fully
  // visible: if only one of two neighbors is cut, tiny holes appear along their shared edge.
  bool CrossesClipLine(const Rect& box) const;

  Rect view, occludedArea;
  Color colorMultiplier;
  std::uint32_t shade = ~0u;
  Color overlay = noOverlay;
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Batch> batches;
  std::vector<Rect> clips;
  std::optional<std::vector<Polygon>> mask;
  std::vector<Rect> maskBoxes;  // bounding boxes of the mask's shapes
  bool showsWithinMask = false;
};

}  // namespace quill
