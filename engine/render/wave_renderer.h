// A sprite laid side by side along a water, its upper edge on the waves.
#pragma once

#include "engine/data/color.h"
#include "engine/render/renderer.h"
#include "engine/render/sprite.h"
#include "engine/tween/faded.h"

namespace quill {

class WaterSkin;

class WaveRenderer final : public Renderer, public Colored {
 public:
  static void Describe(Type<WaveRenderer>& type);

  const Sprite* sprite = nullptr;
  Color color;
  double width = 120;               // to both sides of the object
  double drift = 0;                 // units a second
  double share = 1;                 // of the waves' height
  double depth = 0;                 // that its lowest colour goes on below the picture
  const WaterSkin* skin = nullptr;  // of an object above; still water without one

  Color GetColor() const override { return color; }
  void SetColor(const Color& value) override { color = value; }

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
};

}  // namespace quill
