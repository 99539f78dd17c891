// A line through points: ropes, cables, beams, aim paths.
#pragma once

#include <vector>

#include "engine/data/color.h"
#include "engine/render/renderer.h"
#include "engine/render/sprite.h"

namespace quill {

struct RibbonPoint;

class LineRenderer : public Renderer {
 public:
  static void Describe(Type<LineRenderer>& type);

  std::vector<Vec2> points;
  bool inWorld = true;  // otherwise points are in local coordinates
  double startWidth = 0.2;
  double endWidth = 0.2;
  Color startColor;
  Color endColor;
  const Sprite* sprite = nullptr;  // repeated along the line; null draws a plain line

  void SetColor(const Color& color) { startColor = endColor = color; }

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;

 private:
  std::vector<RibbonPoint> Band(const Affine& transform) const;
};

}  // namespace quill
