// A turret's bullet, drawn as a peppercorn. Takes one health point from the postman. Stopped by ground,
// barrels and shields; passes everything else.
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
