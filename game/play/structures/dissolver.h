// Clears the space around a revived postman: follows him for a moment, and makes fragments near him crumble.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Dissolver final : public Component {
 public:
  static void Describe(Type<Dissolver>& type);

  double lifetime = 1.2;  // seconds

  void OnFrame() override;
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill
