// Whatever an interface element shows.
#pragma once

#include "engine/data/affine.h"
#include "engine/data/color.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/tween/faded.h"
#include "engine/ui/frame.h"

namespace quill {

class DrawList;

// With what a graphic draws: its canvas and the groups above it decide.
struct UiBrush {
  DrawList& list;
  double pixelsPerUnit = 1;  // where the canvas is at rest
  double pixelsPerWorldUnit = 1;
  float alpha = 1;
};

class Graphic : public Component, public Colored {
 public:
  static void Describe(Type<Graphic>& type);

  Color color;
  bool touchable = true;  // catches fingers; switch it off for mere decoration
  double reach = 0;       // by how many units it catches them beyond its frame
  bool grey = false;      // drawn without colour

  UiFrame& Frame() const;

  // `place` takes the frame's own coordinates to where they are drawn.
  virtual void Draw(const UiBrush& brush, const Affine& place) const = 0;

  Color GetColor() const override { return color; }
  void SetColor(const Color& value) override { color = value; }

 private:
  mutable Ref<UiFrame> frame;
};

}  // namespace quill
