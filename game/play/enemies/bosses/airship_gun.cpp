#include "game/play/enemies/bosses/airship_gun.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/play/enemies/fly_apart.h"

namespace quill {

COMPONENT(AirshipGun);

void AirshipGun::Describe(Type<AirshipGun>& type) {
  type.AddFields<&AirshipGun::brokenSprites, &AirshipGun::cable>();
}

HitResult AirshipGun::Damage(const DamageArgs& hit) {
  constexpr double pause = 1;
  if (hit.BossDamage == 0) return HitResult::Ignored;
  if (Time::Now() < lastDamagedAt + pause) return HitResult::Stopped;
  lastDamagedAt = Time::Now();
  if (hits == brokenSprites.size())
    Break();
  else
    Get<SpriteRenderer>()->sprite = Sprites::Find(brokenSprites[hits++]);
  return HitResult::Stopped;
}

void AirshipGun::Break() {
  Assets::Instantiate("MachineBurst"_template, {.position = Object().Position()});
  cable->SetParent(Object().Parent());
  FlyApart(Object());
  Object().Destroy();
}

}  // namespace quill
