#include "engine/render/draw_list.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/data/polygon.h"
#include "engine/render/renderer.h"
#include "engine/render/texture.h"

namespace quill {

namespace {

std::uint32_t MixPackedColors(std::uint32_t a, std::uint32_t b, float t) {
  if (a == b) return a;
  std::uint32_t mixed = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const float from = static_cast<float>(a >> shift & 255), to = static_cast<float>(b >> shift & 255);
    mixed |= static_cast<std::uint32_t>(std::lround(from + (to - from) * t)) << shift;
  }
  return mixed;
}

// Multiplies two packed colors.
std::uint32_t Tinted(std::uint32_t color, std::uint32_t tint) {
  constexpr std::uint32_t white = ~0u;
  if (color == white) return tint;
  if (tint == white) return color;
  std::uint32_t product = 0;
  for (int shift = 0; shift < 32; shift += 8)
    product |= ((color >> shift & 255) * (tint >> shift & 255) + 127) / 255 << shift;
  return product;
}

std::pair<float, float> Floats(Vec2 v) { return {static_cast<float>(v.x), static_cast<float>(v.y)}; }

bool Encloses(const Rect& outer, const Rect& inner) {
  return outer.Contains(inner.min) && outer.Contains(inner.max);
}

// Clips a convex polygon at a line. `inside` gives a vertex's signed distance, positive on the side to keep.
// Polygons that share an edge get exactly the same new vertex there, else the background shows between them.
template <class Vertex, class Inside>
void ClipAtLine(const std::vector<Vertex>& polygon, std::vector<Vertex>& kept, Inside inside) {
  kept.clear();
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const Vertex &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
    if (inside(a) >= 0) kept.push_back(a);
    if ((inside(a) >= 0) == (inside(b) >= 0)) continue;
    // Always interpolate in the same direction, because rounding depends on it. The neighboring polygon has
    // this edge the other way around.
    const bool isForward = std::pair(a.x, a.y) < std::pair(b.x, b.y);
    const Vertex &from = isForward ? a : b, &to = isForward ? b : a;
    const auto t = static_cast<float>(inside(from) / (inside(from) - inside(to)));
    Vertex between = a;
    between.x = std::lerp(from.x, to.x, t);
    between.y = std::lerp(from.y, to.y, t);
    between.u = std::lerp(from.u, to.u, t);
    between.v = std::lerp(from.v, to.v, t);
    between.color = MixPackedColors(from.color, to.color, t);
    kept.push_back(between);
  }
}

template <class Vertex>
Rect BoxOfCorners(const std::vector<Vertex>& polygon) {
  Rect box{{polygon[0].x, polygon[0].y}, {polygon[0].x, polygon[0].y}};
  for (const Vertex& corner : polygon) box.Include({corner.x, corner.y});
  return box;
}

Rect Intersection(const Rect& a, const Rect& b) {
  const Vec2 min{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
  return {min, {std::max(min.x, std::min(a.max.x, b.max.x)), std::max(min.y, std::min(a.max.y, b.max.y))}};
}

}  // namespace

std::uint32_t PackColor(const Color& color) {
  const auto byte = [](float channel) {
    return static_cast<std::uint32_t>(std::clamp(channel, 0.0f, 1.0f) * 255 + 0.5f);
  };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

void DrawList::Begin(const Rect& newView) {
  view = newView;
  occludedArea = {};
  SetColorMultiplier({});
  overlay = noOverlay;
  vertices.clear();
  indices.clear();
  clips.clear();
  EndMask();
  batches.assign(1, {});
}

std::uint8_t DrawList::AssignSlot(const Texture& texture) {
  Batch* batch = &batches.back();
  for (int i = batch->textureCount - 1; i >= 0; --i)
    if (batch->textures[i] == &texture) return static_cast<std::uint8_t>(i);
  if (batch->textureCount == maxTexturesPerBatch) {
    batches.push_back({.firstIndex = indices.size()});
    batch = &batches.back();
  }
  batch->textures[batch->textureCount] = &texture;
  return static_cast<std::uint8_t>(batch->textureCount++);
}

DrawList::Vertex DrawList::MakeVertex(const Color& color, const Material& material) const {
  Vertex vertex{};
  vertex.color = material.shader == Shader::Glow ? PackColor(color) : Tinted(PackColor(color), shade);
  if (material.shader != Shader::Plain) {
    vertex.shader = static_cast<std::uint8_t>(material.shader);
    vertex.amount = static_cast<std::uint16_t>(std::clamp(material.amount, 0.0f, 1.0f) * 65535 + 0.5f);
    vertex.materialColor = PackColor(material.color);
  }
  return vertex;
}

bool DrawList::IsOutsideOrCovered(const Rect& box) const {
  return !view.Overlaps(box) || (!clips.empty() && !clips.back().Overlaps(box)) ||
         Encloses(occludedArea, box);
}

bool DrawList::NeedsClipping(const Rect& box) const {
  if (mask || (!clips.empty() && !Encloses(clips.back(), box))) return true;
  if (occludedArea == Rect{}) return false;
  // Share of the view; clipping for less costs more time than it saves in drawing.
  constexpr double worthIt = 0.01;
  const Vec2 spared = Intersection(occludedArea, box).Size(), all = view.Size();
  return spared.x * spared.y > worthIt * all.x * all.y;
}

bool DrawList::CrossesClipLine(const Rect& box) const {
  if (mask || !Encloses(clips.empty() ? view : clips.back(), box)) return true;
  const Rect& cover = occludedArea;
  if (cover == Rect{} || box.max.x <= cover.min.x || box.min.x >= cover.max.x) return false;
  const bool isBetween = box.min.x >= cover.min.x && box.max.x <= cover.max.x;
  return !isBetween || (box.max.y > cover.min.y && box.min.y < cover.max.y);
}

// --- Quads

std::array<DrawList::Vertex, 4> DrawList::Corners(const Vertex& plain, const Uv& uv, const Rect& area,
                                                  const Affine& transform) {
  const auto corner = [&](double x, double y, float u, float v) {
    const Vec2 at = transform.Point({x, y});
    Vertex vertex = plain;
    vertex.x = static_cast<float>(at.x);
    vertex.y = static_cast<float>(at.y);
    vertex.u = u;
    vertex.v = v;
    return vertex;
  };
  return {corner(area.min.x, area.min.y, uv.left, uv.bottom),
          corner(area.max.x, area.min.y, uv.right, uv.bottom),
          corner(area.max.x, area.max.y, uv.right, uv.top), corner(area.min.x, area.max.y, uv.left, uv.top)};
}

void DrawList::AddQuad(const Texture& texture, std::array<Vertex, 4> corners, const Rect& box) {
  const std::uint8_t slot = AssignSlot(texture);
  for (Vertex& each : corners) each.slot = slot;
  if (NeedsClipping(box)) return ClipAndAdd(corners);
  const auto first = static_cast<std::uint32_t>(vertices.size());
  vertices.insert(vertices.end(), corners.begin(), corners.end());
  indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void DrawList::DrawQuad(const Texture& texture, const Uv& uv, const Rect& area, const Affine& transform,
                        const Color& color, const Material& material) {
  if (color.a <= 0) return;
  if (material.shader == Shader::Fill) {
    const double part = std::clamp<double>(material.amount, 0, 1);
    if (part == 0) return;
    Uv lower = uv;
    lower.top = uv.bottom + (uv.top - uv.bottom) * static_cast<float>(part);
    return DrawQuad(texture, lower, {area.min, {area.max.x, Lerp(area.min.y, area.max.y, part)}}, transform,
                    color);
  }
  const Rect box = BoxOf(area, transform);
  if (!IsOutsideOrCovered(box))
    AddQuad(texture, Corners(MakeVertex(color, material), uv, area, transform), box);
}

void DrawList::DrawQuad(const Texture& texture, const Uv& uv, const Rect& area, const Affine& transform,
                        const std::array<Color, 4>& colors) {
  const Rect box = BoxOf(area, transform);
  if (IsOutsideOrCovered(box)) return;
  std::array<Vertex, 4> corners = Corners({}, uv, area, transform);
  for (int i = 0; i < 4; ++i) corners[i].color = Tinted(PackColor(colors[i]), shade);
  AddQuad(texture, corners, box);
}

void DrawList::DrawRect(const Rect& area, const Affine& transform, const Color& color) {
  const bool isUpright = transform.xAxis.y == 0 && transform.yAxis.x == 0;
  const bool isCut = mask || (!clips.empty() && !Encloses(clips.back(), view));
  const Vec2 sliver = view.Size() * 1e-4;  // far less than a pixel
  if (!isUpright || isCut || shade != ~0u ||
      !Encloses(BoxOf(area, transform), {view.min + sliver, view.max - sliver}))
    return DrawQuad(Texture::White(), {}, area, transform, color);
  CoverWithColor(Premultiplied(color));
}

void DrawList::CoverWithColor(const Color& color) {
  if (color.a <= 0) return;
  for (Batch& each : batches) each.overlay = AlphaBlend(color, each.overlay);
  overlay = AlphaBlend(color, overlay);
  batches.push_back({.firstIndex = indices.size()});
}

// --- Sprites

void DrawList::DrawSprite(const Sprite& sprite, const Rect& area, const Affine& transform, const Color& color,
                          const Material& material) {
  if (!sprite.texture) return;
  if (sprite.outline.empty() || material.shader == Shader::Fill)
    return DrawQuad(*sprite.texture, sprite.uv, area, transform, color, material);
  if (!IsVisible(BoxOf(area, transform))) return;
  static std::vector<MeshVertex> corners;
  // These indices are the same for every strip, so the list only grows to the length of the longest one.
  static std::vector<std::uint16_t> triangles;
  corners.clear();
  for (const Vec2 at : sprite.outline) {
    const auto [x, y] = Floats(at);
    corners.push_back({x, y, x, y});
  }
  for (std::size_t i = triangles.size() / 3 + 2; i < corners.size(); ++i)
    for (const std::size_t corner : {i - 2, i - 1, i})
      triangles.push_back(static_cast<std::uint16_t>(corner));
  const Vec2 size = area.Size();
  const Affine whole = transform * Affine{{size.x, 0}, {0, -size.y}, {area.min.x, area.max.y}};
  DrawMesh(*sprite.texture, corners, std::span(triangles).first(3 * (corners.size() - 2)), {{0, 0}, {1, 1}},
           whole, color, material, sprite.uv);
}

void DrawList::DrawNineSlice(const Sprite& sprite, const Rect& area, const Affine& transform,
                             const Color& color, const Material& material, double borderScale) {
  if (!sprite.texture) return;
  if (!sprite.IsSliced()) return DrawSprite(sprite, area, transform, color, material);

  // Opposite borders that don't fit side by side are scaled down equally.
  const Vec2 size = area.Size();
  const double across = (sprite.sliceLeft + sprite.sliceRight) * borderScale;
  const double along = (sprite.sliceTop + sprite.sliceBottom) * borderScale;
  const double scale =
      borderScale * std::min({1.0, across > 0 ? size.x / across : 1, along > 0 ? size.y / along : 1});
  const std::array x{area.min.x, area.min.x + sprite.sliceLeft * scale,
                     area.max.x - sprite.sliceRight * scale, area.max.x};
  const std::array y{area.min.y, area.min.y + sprite.sliceBottom * scale,
                     area.max.y - sprite.sliceTop * scale, area.max.y};
  const Vec2 drawn = sprite.Size();
  const Uv& uv = sprite.uv;
  const auto u = [&](double part) { return uv.left + (uv.right - uv.left) * static_cast<float>(part); };
  const auto v = [&](double part) { return uv.bottom + (uv.top - uv.bottom) * static_cast<float>(part); };
  const std::array us{uv.left, u(sprite.sliceLeft / drawn.x), u(1 - sprite.sliceRight / drawn.x), uv.right};
  const std::array vs{uv.bottom, v(sprite.sliceBottom / drawn.y), v(1 - sprite.sliceTop / drawn.y), uv.top};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column)
      if (x[column + 1] > x[column] && y[row + 1] > y[row])
        DrawQuad(*sprite.texture, {us[column], vs[row + 1], us[column + 1], vs[row]},
                 {{x[column], y[row]}, {x[column + 1], y[row + 1]}}, transform, color, material);
}

void DrawList::DrawTiled(const Sprite& sprite, const Rect& area, const Affine& transform, const Color& color,
                         const Material& material) {
  const Vec2 tile = sprite.Size();
  constexpr double maxTiles = 10000;  // so that a wrong size in a text file can't hang the game
  if (!sprite.texture || tile.x <= 0 || tile.y <= 0) return;
  if (area.Size().x / tile.x * area.Size().y / tile.y > maxTiles) return;
  const Uv& uv = sprite.uv;
  constexpr double sliver = 1e-6;
  for (double y = area.min.y; y < area.max.y - sliver; y += tile.y)
    for (double x = area.min.x; x < area.max.x - sliver; x += tile.x) {
      const double across = std::min(1.0, (area.max.x - x) / tile.x);
      const double up = std::min(1.0, (area.max.y - y) / tile.y);
      const Uv part{uv.left, uv.bottom + (uv.top - uv.bottom) * static_cast<float>(up),
                    uv.left + (uv.right - uv.left) * static_cast<float>(across), uv.bottom};
      DrawQuad(*sprite.texture, part, {{x, y}, {x + tile.x * across, y + tile.y * up}}, transform, color,
               material);
    }
}

// --- Triangles

void DrawList::DrawMesh(const Texture& texture, std::span<const MeshVertex> corners,
                        std::span<const std::uint16_t> triangles, const Rect& box, const Affine& transform,
                        const Color& color, const Material& material, const Uv& uv) {
  if (color.a <= 0 || corners.empty()) return;
  const Rect drawnBox = BoxOf(box, transform);
  if (IsOutsideOrCovered(drawnBox)) return;
  Vertex plain = MakeVertex(color, material);
  plain.slot = AssignSlot(texture);
  const std::size_t first = vertices.size();
  vertices.resize(first + corners.size());
  // This loop is hot, and floats are precise enough for drawing.
  const auto [xx, xy] = Floats(transform.xAxis);
  const auto [yx, yy] = Floats(transform.yAxis);
  const auto [startX, startY] = Floats(transform.origin);
  const float across = uv.right - uv.left, down = uv.bottom - uv.top;
  std::uint32_t last = ~0u, tinted = plain.color;  // neighboring vertices mostly have the same color
  Vertex* vertex = &vertices[first];
  for (const MeshVertex& corner : corners) {
    if (corner.color != last) tinted = Tinted(last = corner.color, plain.color);
    *vertex = plain;
    vertex->x = xx * corner.x + yx * corner.y + startX;
    vertex->y = xy * corner.x + yy * corner.y + startY;
    vertex->u = uv.left + across * corner.u;
    vertex->v = uv.top + down * corner.v;
    vertex->color = tinted;
    ++vertex;
  }
  if (!NeedsClipping(drawnBox)) {
    const std::size_t start = indices.size();
    indices.resize(start + triangles.size());
    for (std::size_t i = 0; i < triangles.size(); ++i)
      indices[start + i] = static_cast<std::uint32_t>(first) + triangles[i];
    return;
  }
  for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
    AddTriangle(first + triangles[i], first + triangles[i + 1], first + triangles[i + 2]);
}

// The arguments are indices into `vertices`.
void DrawList::AddTriangle(std::size_t a, std::size_t b, std::size_t c) {
  const std::array corners{vertices[a], vertices[b], vertices[c]};
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x});
  const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y});
  const Rect box{{left, bottom}, {right, top}};
  if (IsOutsideOrCovered(box)) return;
  if (CrossesClipLine(box)) return ClipAndAdd(corners);
  for (const std::size_t corner : {a, b, c}) indices.push_back(static_cast<std::uint32_t>(corner));
}

// --- Clips

void DrawList::PushClip(const Rect& area) {
  clips.push_back(clips.empty() ? area : Intersection(clips.back(), area));
}

void DrawList::PopClip() { clips.pop_back(); }

// Clips a convex polygon at the four edges of the clip area, one after the other.
void DrawList::ClipAndAdd(std::span<const Vertex> polygon) {
  if (occludedArea != Rect{}) return AddUncoveredParts(std::exchange(occludedArea, {}), polygon);
  const Rect& clip = clips.empty() ? view : clips.back();
  static std::vector<Vertex> kept, next;
  kept.assign(polygon.begin(), polygon.end());
  const auto cut = [](auto inside) {
    ClipAtLine(kept, next, inside);
    std::swap(kept, next);
  };
  cut([&](const Vertex& corner) { return corner.x - clip.min.x; });
  cut([&](const Vertex& corner) { return clip.max.x - corner.x; });
  cut([&](const Vertex& corner) { return corner.y - clip.min.y; });
  cut([&](const Vertex& corner) { return clip.max.y - corner.y; });
  if (mask)
    ApplyMaskAndAdd(kept);
  else
    AddConvex(kept);
}

void DrawList::AddConvex(const std::vector<Vertex>& polygon) {
  if (polygon.size() < 3) return;
  const auto first = static_cast<std::uint32_t>(vertices.size());
  vertices.insert(vertices.end(), polygon.begin(), polygon.end());
  for (std::uint32_t i = 2; i < polygon.size(); ++i)
    indices.insert(indices.end(), {first, first + i - 1, first + i});
}

// Adds the parts of the polygon to the left and right of the cover, below it and above it.
void DrawList::AddUncoveredParts(const Rect& cover, std::span<const Vertex> polygon) {
  const Rect all = clips.empty() ? view : clips.back();
  for (const Rect& part : {Rect{all.min, {cover.min.x, all.max.y}}, Rect{{cover.max.x, all.min.y}, all.max},
                           Rect{{cover.min.x, all.min.y}, {cover.max.x, cover.min.y}},
                           Rect{{cover.min.x, cover.max.y}, {cover.max.x, all.max.y}}}) {
    const Rect clip = Intersection(all, part);
    if (clip.Size().x <= 0 || clip.Size().y <= 0) continue;
    clips.push_back(clip);
    ClipAndAdd(polygon);
    clips.pop_back();
  }
  occludedArea = cover;
}

// --- Masks

void DrawList::SetMask(std::vector<Polygon> shapes, bool showsWithin) {
  mask = std::move(shapes);
  maskBoxes.clear();
  for (const Polygon& shape : *mask) maskBoxes.push_back(BoxOf(shape));
  showsWithinMask = showsWithin;
}

// Cuts the polygon with one mask shape after the other. Each cut leaves pieces outside that shape, and the
// next shape cuts those.
void DrawList::ApplyMaskAndAdd(const std::vector<Vertex>& polygon) {
  if (polygon.size() < 3) return;
  std::vector<std::vector<Vertex>> left{polygon};
  for (std::size_t number = 0; number < mask->size(); ++number) {
    const Polygon& shape = (*mask)[number];
    std::vector<std::vector<Vertex>> next;
    for (std::vector<Vertex>& piece : left) {
      // Most shapes are far away, and clipping is slow.
      if (!BoxOfCorners(piece).Overlaps(maskBoxes[number])) {
        next.push_back(std::move(piece));
        continue;
      }
      std::vector<Vertex> inside = piece, rest, trimmed;
      std::vector<std::vector<Vertex>> beside;
      for (std::size_t i = 0; i < shape.size(); ++i) {
        const Vec2 from = shape[i], side = shape[(i + 1) % shape.size()] - from;
        const auto depth = [&](const Vertex& corner) { return Cross(side, Vec2(corner.x, corner.y) - from); };
        ClipAtLine(inside, rest, [&](const Vertex& corner) { return -depth(corner); });
        if (rest.size() >= 3) beside.push_back(rest);
        ClipAtLine(inside, trimmed, depth);
        std::swap(inside, trimmed);
      }
      if (inside.size() < 3) {
        next.push_back(piece);
        continue;
      }
      if (showsWithinMask) AddConvex(inside);
      std::ranges::move(beside, std::back_inserter(next));
    }
    left = std::move(next);
  }
  if (!showsWithinMask)
    for (const std::vector<Vertex>& piece : left) AddConvex(piece);
}

}  // namespace quill
