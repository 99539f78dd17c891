// Textured triangles: fragments of broken things, destructible and spline-shaped ground.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/data/color.h"
#include "engine/render/draw_list.h"
#include "engine/render/renderer.h"
#include "engine/tween/faded.h"

namespace quill {

class MeshRenderer : public Renderer, public Colored {
 public:
  static void Describe(Type<MeshRenderer>& type);

  // One mesh may have several parts, each with its own texture, drawn in their order.
  struct Part {
    std::shared_ptr<const Texture> texture;  // an own one; plain colour without either
    const Sprite* sprite = nullptr;          // or a sprite's: uv then runs over the sprite, not over its page
    Color color;
    bool isLit = true;                   // by what shines from behind
    std::vector<MeshVertex> vertices;    // in the object's units
    std::vector<std::uint16_t> indices;  // three a triangle
    Rect box{};                          // around the vertices; found by SetParts
  };

  Color color;
  Color GetColor() const override { return color; }
  void SetColor(const Color& value) override { color = value; }

  void SetParts(std::vector<Part> newParts);
  const std::vector<Part>& Parts() const { return parts; }

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  // Only of its lines, which are all that shows of it.
  void DrawEdge(DrawList& list, const Lighting& light) const override;

 private:
  std::vector<Part> parts;
  Rect box;
};

}  // namespace quill
