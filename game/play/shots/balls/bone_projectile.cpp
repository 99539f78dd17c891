#include "game/play/shots/balls/bone_projectile.h"

#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BoneProjectile);

namespace {

constexpr double slowestTumble = 400, fastestTumble = 720;  // degrees per second
constexpr double shortestLife = 3.5, longestLife = 5.5, fadeTime = 1;
constexpr double clatterSpeed = 6, clatterPause = 1;

}  // namespace

void BoneProjectile::OnStart() {
  rb->SetAngularVelocity(Random::Range(slowestTumble, fastestTumble) * (Random::Range(0, 2) ? 1 : -1));
  Start(&BoneProjectile::Disappear);
}

void BoneProjectile::OnContact(const Contact& contact) {
  PhysicalProjectile::OnContact(contact);
  if (contact.speed <= clatterSpeed || Time::Now() < quietUntil) return;
  if (contact.other && contact.other->Get<BoneProjectile>()) return;
  quietUntil = Time::Now() + clatterPause;
  SoundManager::PlayOnce("BoneHit"_sound);
}

Routine BoneProjectile::Disappear() {
  co_await Seconds(Random::Range(shortestLife, longestLife));
  co_await Tween::Fade(*GetInChildren<SpriteRenderer>(), 0, fadeTime);
  End();
}

}  // namespace quill
