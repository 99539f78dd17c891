// Sets the opacity of all elements on and below its object, and whether they react to touches or let them
// through.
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
