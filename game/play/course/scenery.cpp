#include "game/play/course/scenery.h"

#include <algorithm>

#include "engine/object/world.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/destructible_sprite.h"
#include "engine/time/clock.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/effects/tumble.h"
#include "game/play/level/level_events.h"
#include "game/play/shots/projectile.h"

namespace quill {

COMPONENT(Scenery);

namespace {

constexpr double depth = 0.2;  // where it feels for ground below its foot

}  // namespace

void Scenery::OnStart() {
  LevelEvents::shotFired.Add(this, &Scenery::WatchShot);
  FindGround();
}

void Scenery::WatchShot(Weapon*, Projectile* shot) {
  if (shot && Live()) Start(&Scenery::Swing, Ref(&shot->Object()));
}

Routine Scenery::Swing(Ref<SceneObject> shot) {
  constexpr double widest = 12, seconds = 0.4, swings = 2, heavy = 4;
  const auto* look = Get<SpriteRenderer>();
  const double reach = widest / std::max(1.0, look->sprite->Size().x / heavy);  // a house hardly trembles
  while (shot && !look->Bounds().Contains(shot->Position())) co_await NextFrame();
  if (!shot || isSwinging || isFlying) co_return;
  isSwinging = true;
  const double rest = Object().LocalAngle();  // some hang upside down, or ride on a beam
  const double began = Time::Now();
  for (double share = 0; share < 1 && !isFlying; share = (Time::Now() - began) / seconds) {
    Object().SetLocalAngle(rest - reach * (1 - share) * std::sin(share * swings * 2 * M_PI));
    co_await NextFrame();
  }
  if (!isFlying) Object().SetLocalAngle(rest);
  isSwinging = false;
}

void Scenery::FindGround() {
  const Vec2 below = Object().Position() - Vec2{0, depth};
  for (DestructibleSprite* each : World::FindAll<DestructibleSprite>())
    if (each->IsGround() && each->IsSolidAt(below)) ground = each;
  if (!ground) return;
  for (const double foot : {-0.25, 0.0, 0.25})
    if (StandsOn(foot)) feet.push_back(foot);
  ground->modified.Add(this, [this](Rect) { CheckGround(); });
  ground->split.Add(this, [this](const auto&) { CheckGround(); });
}

bool Scenery::StandsOn(double foot) const {
  return ground->IsSolidAt(Object().Position() +
                           Vec2{foot * Get<SpriteRenderer>()->sprite->Size().x, -depth});
}

void Scenery::CheckGround() {
  if (isFlying || !Live()) return;
  if (!std::ranges::all_of(feet, [this](double foot) { return StandsOn(foot); })) FlyOff();
}

void Scenery::FlyOff() {
  isFlying = true;
  Object().Add<Tumble>().fades.Add(this, [](Vec2 middle) { ParticleEmitter::WoodBurst(middle, 12); });
}

}  // namespace quill
