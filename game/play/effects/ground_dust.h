// Sets the dust particles for hits on its ground, if that isn't earth. Also applies to parts that broke off.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"

namespace quill {

class GroundDust final : public Component {
 public:
  static void Describe(Type<GroundDust>& type);

  TemplateName particle;

  void OnStart() override;
};

}  // namespace quill
