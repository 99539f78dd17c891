// Sets the opacity of everything below it, and whether that reacts to touches or lets them through.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/tween/fadeable.h"

namespace quill {

class CanvasGroup final : public Component, public Fadeable {
 public:
  static void Describe(Type<CanvasGroup>& type);

  float alpha = 1;
  bool interactable = true;
  bool blocksTouches = true;
  bool ignoresParents = false;

  float Alpha() const override { return alpha; }
  void SetAlpha(float value) override { alpha = value; }
};

}  // namespace quill
