// A button that sets off the traps on its cables. Whatever falls on it hard enough pushes it, and so does any
// hit; what only rolls over it doesn't.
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

  void Push();  // unless it is still on its way back
  HitAnswer Damage(const DamageArgs& hit) override;
  void OnContact(const Contact& contact) override;

 private:
  Ref<SceneObject> buttonTr;  // the cap
  bool canBeActivated = true;
};

}  // namespace quill
