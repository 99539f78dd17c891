// The airship's big gun, a soup kettle under pressure. It takes damage separately from the ship, at most one
// hit per second. Each hit shows the next of its `brokenSprites`. The hit after the last sprite destroys it.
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

  HitResult Damage(const DamageArgs& hit) override;
  void Break();

 private:
  std::vector<SpriteName> brokenSprites;  // one for each hit, in order
  Ref<SceneObject> cable;                 // stays with the ship when the gun breaks off
  std::size_t hits = 0;
  double lastDamagedAt = -1;
};

}  // namespace quill
