// Draws textured triangles: fragments of broken things, terrain.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/data/color.h"
#include "engine/render/draw_list.h"
#include "engine/render/renderer.h"
#include "engine/tween/fadeable.h"

namespace quill {

class MeshRenderer : public Renderer, public Tintable {
 public:
  static void Describe(Type<MeshRenderer>& type);

  // Parts are drawn in order; each has its own texture.
  struct Part {
    std::shared_ptr<const Texture> texture;  // ignored when there is a sprite; null draws a plain color
    const Sprite* sprite = nullptr;  // with a sprite, u and v are relative to it, not to its atlas page
    Color color;
    bool hasRimLight = true;             // a bright edge from light behind the part, such as the sun
    std::vector<MeshVertex> vertices;    // in local coordinates
    std::vector<std::uint16_t> indices;  // three per triangle
    Rect box{};                          // bounding box, set by SetParts
  };

  Color color;
  Color GetColor() const override { return color; }
  void SetColor(const Color& value) override { color = value; }

  void SetParts(std::vector<Part> newParts);
  const std::vector<Part>& Parts() const { return parts; }

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  // Only parts without a sprite get a bright edge. These include the ink outline, which surrounds all others.
  void DrawRimLight(DrawList& list, const Lighting& light) const override;

 private:
  std::vector<Part> parts;
  Rect box;
};

}  // namespace quill
