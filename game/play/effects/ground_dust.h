// The dust that rises from this ground, and from parts that broke off it, when something hits it. Ground
// without this component gives off earth dust.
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
