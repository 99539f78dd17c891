// Draws attention to a screen's main button by wiggling it every few seconds.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Wiggle final : public Component {
 public:
  static void Describe(Type<Wiggle>& type);
  void OnEnable() override;

 private:
  Routine WiggleRegularly();

  double every = 4;
  double swell = 1.3;
  double time = 0.3;  // seconds to grow, and again to shrink
};

}  // namespace quill
