// A button that triggers the traps on its cables. Any hit pushes it, and so do heavy things that fall on it;
// what only rolls over it doesn't.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class DeviceButton final : public Component, public IDamageable {
 public:
  static void Describe(Type<DeviceButton>& type);

  Event<> activated;

  void Push();  // does nothing until the button is up again
  HitResult Damage(const DamageArgs& hit) override;
  void OnContact(const Contact& contact) override;

 private:
  Ref<SceneObject> buttonTr;  // the moving cap
  bool canBeActivated = true;
};

}  // namespace quill
