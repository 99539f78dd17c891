// The airship's big gun, a soup kettle under pressure. It takes harm on its own account, a second apart, and
// goes to pieces when it has had enough.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class AirshipGun final : public Component, public IDamageable {
 public:
  static void Describe(Type<AirshipGun>& type);

  HitAnswer Damage(const DamageArgs& hit) override;
  void Break();

 private:
  std::vector<SpriteName> brokenSprites;  // after the first hit, after the second …
  Ref<SceneObject> cable;                 // stays with the ship
  std::size_t hits = 0;
  double lastHit = -1;
};

}  // namespace quill
