// What flies up where something strikes a ground that isn't earth, or what broke off it.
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
