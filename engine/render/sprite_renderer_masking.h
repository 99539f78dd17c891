// Sets the mask interaction of all sprites on and below its object.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/renderer.h"

namespace quill {

class SpriteRendererMasking final : public Component {
 public:
  static void Describe(Type<SpriteRendererMasking>& type);

  void OnCreate() override;

 private:
  MaskInteraction _spriteMaskInteraction = MaskInteraction::None;
};

}  // namespace quill
