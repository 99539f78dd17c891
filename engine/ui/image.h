// Shows a sprite in its frame: stretched by its slices, kept in proportion, or filled up to an amount.
#pragma once

#include <array>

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
  // How far the drawing reaches beyond the frame: left, top, right, bottom (ink and lip of buttons).
  std::array<double, 4> overhang{};
  Material material;

  void TakeNaturalSize();  // gives the frame the drawing's size

  void Draw(const UiBrush& brush, const Affine& place) const override;

 private:
  Rect AreaOf(const Sprite* shown) const;
};

}  // namespace quill
