// Base class of what an interface element draws, such as images and labels.
#pragma once

#include "engine/data/affine.h"
#include "engine/data/color.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/tween/fadeable.h"
#include "engine/ui/frame.h"

namespace quill {

class DrawList;

// Drawing parameters that a graphic gets from its canvas and the groups above it.
struct UiBrush {
  DrawList& list;
  double pixelsPerUnit = 1;  // of the canvas, not counting the scale of the elements on it
  double pixelsPerWorldUnit = 1;
  float alpha = 1;
};

class Graphic : public Component, public Tintable {
 public:
  static void Describe(Type<Graphic>& type);

  Color color;
  bool touchable = true;  // receives touches; turn off for decoration
  double reach = 0;       // by how many units the touch area extends beyond the frame
  bool grey = false;      // drawn without color

  UiFrame& Frame() const;

  // `transform` converts the frame's own coordinates to those in which the canvas is drawn.
  virtual void Draw(const UiBrush& brush, const Affine& transform) const = 0;

  Color GetColor() const override { return color; }
  void SetColor(const Color& value) override { color = value; }

 private:
  mutable Ref<UiFrame> frame;
};

}  // namespace quill
