// Interfaces that let tweens fade and tint sprites, texts and groups.
#pragma once

#include "engine/data/color.h"

namespace quill {

// Anything with an opacity.
class Fadeable {
 public:
  virtual float Alpha() const = 0;
  virtual void SetAlpha(float alpha) = 0;

 protected:
  virtual ~Fadeable() = default;
};

// Anything with a single color, whose alpha is the opacity.
class Tintable : public Fadeable {
 public:
  virtual Color GetColor() const = 0;
  virtual void SetColor(const Color& color) = 0;

  float Alpha() const override { return GetColor().a; }
  void SetAlpha(float alpha) override { SetColor(GetColor().WithAlpha(alpha)); }
};

}  // namespace quill
