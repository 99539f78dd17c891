// A turret's peppercorn. It costs the player one health point; ground, barrels and shields stop it, and it
// flies past everything else.
#pragma once

#include "engine/object/component.h"

namespace quill {

class BulletController final : public Component {
 public:
  Ref<Component> owner;  // the turret

  void OnFrame() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  bool hasHit = false;
};

}  // namespace quill
