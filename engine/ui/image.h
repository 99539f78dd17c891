// Draws a sprite in its frame: stretched by its slices, with its proportions kept, or partly filled.
#pragma once

#include "engine/data/names.h"
#include "engine/render/material.h"
#include "engine/render/sprite.h"
#include "engine/ui/graphic.h"

namespace quill {

// Sliced: corners keep their size; sprites without slices are stretched as a whole. Keep: as large as fits
// with the original proportions. Natural: the sprite's own size, with its pivot at the frame's center.
NAMED_ENUM(ImageFit, Sliced, Keep, Natural)
NAMED_ENUM(FillFrom, Left, Right, Bottom, Top, Clockwise)

class Image final : public Graphic {
 public:
  static void Describe(Type<Image>& type);

  const Sprite* sprite = nullptr;          // null draws a plain rectangle
  const Sprite* overrideSprite = nullptr;  // replaces `sprite` while set
  ImageFit fit = ImageFit::Sliced;
  FillFrom fillFrom = FillFrom::Left;
  double fill = 1;  // 0 to 1
  // Fits only the middle of the sprite into the frame; the rest, such as a button's outline, sticks out.
  // `face` is half the size of that middle part, measured from the pivot. 0 fits in the whole sprite.
  Vec2 face;
  Material material;

  Vec2 DrawnSize() const { return AreaOf(sprite).Size(); }

  void Draw(const UiBrush& brush, const Affine& transform) const override;

 private:
  Rect AreaOf(const Sprite* shown) const;
};

}  // namespace quill
