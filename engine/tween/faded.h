// What tweens need to know of pictures, texts and groups.
#pragma once

#include "engine/data/color.h"

namespace quill {

// Whatever can fade.
class Faded {
 public:
  virtual float Alpha() const = 0;
  virtual void SetAlpha(float alpha) = 0;

 protected:
  virtual ~Faded() = default;
};

// Whatever carries one colour; its alpha is that of the colour.
class Colored : public Faded {
 public:
  virtual Color GetColor() const = 0;
  virtual void SetColor(const Color& color) = 0;

  float Alpha() const override { return GetColor().a; }
  void SetAlpha(float alpha) override { SetColor(GetColor().WithAlpha(alpha)); }
};

}  // namespace quill
