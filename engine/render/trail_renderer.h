// The streak behind a moving object. Its points fade after `time` seconds.
#pragma once

#include <deque>

#include "engine/data/color.h"
#include "engine/render/renderer.h"
#include "engine/render/sprite.h"

namespace quill {

struct RibbonPoint;

class TrailRenderer : public Renderer {
 public:
  static void Describe(Type<TrailRenderer>& type);

  double time = 0.5;  // seconds until a point has faded
  double startWidth = 0.5;
  double endWidth = 0;
  Color startColor;
  Color endColor{1, 1, 1, 0};

  void Clear() { points.clear(); }
  void AddPoint(Vec2 point);  // adds a corner, such as where a shot bounces

  void OnEnable() override { Clear(); }
  void OnLateFrame() override;
  Rect Bounds() const override;
  void Draw(DrawList& list) const override;

 private:
  struct Point {
    Vec2 at;
    double time;
  };
  std::vector<RibbonPoint> Band(Vec2 head) const;

  std::deque<Point> points;  // oldest first
};

}  // namespace quill
