// Shows a sprite in its frame: stretched by its slices, kept in proportion, or filled up to an amount.
#pragma once

#include "engine/data/names.h"
#include "engine/render/material.h"
#include "engine/render/sprite.h"
#include "engine/ui/graphic.h"

namespace quill {

// Sliced: corners keep their size (sprites without slices are stretched whole). Keep: as large as fits
// without changing the proportions. Natural: the drawing's own size about its own pivot.
NAMED_ENUM(ImageFit, Sliced, Keep, Natural)
NAMED_ENUM(FillFrom, Left, Right, Bottom, Top, Clockwise)

class Image final : public Graphic {
 public:
  static void Describe(Type<Image>& type);

  const Sprite* sprite = nullptr;          // none: a plain rectangle
  const Sprite* overrideSprite = nullptr;  // shown in its place while set
  ImageFit fit = ImageFit::Sliced;
  FillFrom fillFrom = FillFrom::Left;
  double fill = 1;  // 0 to 1
  // Half the size of the part of the drawing, about its pivot, that fills the frame; ink and lip of a button
  // reach beyond. 0: the whole drawing does.
  Vec2 face;
  Material material;

  Vec2 DrawnSize() const { return AreaOf(sprite).Size(); }

  void Draw(const UiBrush& brush, const Affine& place) const override;

 private:
  Rect AreaOf(const Sprite* shown) const;
};

}  // namespace quill
