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

class Graphic : public Component, public Colored {
 public:
  static void Describe(Type<Graphic>& type);

  Color color;
  bool touchable = true;  // catches fingers; switch it off for mere decoration
  bool grey = false;      // drawn without colour

  UiFrame& Frame() const;

  // The tint is what the groups above leave of its colour.
  virtual void Draw(DrawList& list, const Affine& place, const Color& tint) const = 0;

  Color GetColor() const override { return color; }
  void SetColor(const Color& value) override { color = value; }

 private:
  mutable Ref<UiFrame> frame;
};

}  // namespace quill
