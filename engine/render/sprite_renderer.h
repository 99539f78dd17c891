// Draws a sprite at its object.
#pragma once

#include "engine/data/color.h"
#include "engine/render/renderer.h"
#include "engine/render/sprite.h"
#include "engine/tween/fadeable.h"

namespace quill {

NAMED_ENUM(SpriteMode, Simple, Sliced, Tiled)

class SpriteRenderer : public Renderer, public Tintable {
 public:
  static void Describe(Type<SpriteRenderer>& type);

  const Sprite* sprite = nullptr;
  Color color;
  bool flipX = false;
  bool flipY = false;
  SpriteMode mode = SpriteMode::Simple;
  Affine shape;  // extra transform for the picture only; animated figures squash and stretch with it
  // Used when sliced or tiled, in local units. 0 stands for the sprite's own size. A negative size mirrors
  // the sprite.
  Vec2 size;

  Color GetColor() const override { return color; }
  void SetColor(const Color& value) override { color = value; }

  Rect LocalBounds() const;
  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  void DrawRimLight(DrawList& list, const Lighting& light) const override;

 private:
  void DrawAt(Affine transform, const Color& shown, const Material& look, DrawList& list) const;
};

}  // namespace quill
