// A place that burns for a moment: enemies, barrels and wood in it catch fire. Its flames die down slowly.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class FireRadius final : public Component {
 public:
  static void Describe(Type<FireRadius>& type);

  double timeAlive = 0.1;  // seconds in which it spreads

  void OnEnable() override { Invoke(&FireRadius::DieDown, timeAlive); }
  void OnTrigger(const Trigger& trigger) override;

 private:
  void DieDown();
};

}  // namespace quill
