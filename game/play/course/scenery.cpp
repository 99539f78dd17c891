#include "game/play/course/scenery.h"

#include <algorithm>

#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/destructible_sprite.h"
#include "engine/time/clock.h"
#include "game/play/effects/tumble.h"
#include "game/play/level/level_events.h"
#include "game/play/shots/projectile.h"

namespace quill {

COMPONENT(Scenery);

namespace {

// How far the ground may be from the foot of a standing decoration, or from the top of a hanging one.
constexpr double maxGap = 0.2;

}  // namespace

void Scenery::OnStart() {
  LevelEvents::shotFired.Add(this, &Scenery::SwingWhenShotPasses);
  RememberSupport();
}

void Scenery::SwingWhenShotPasses(Weapon*, Projectile* shot) {
  if (shot && IsActiveAndEnabled()) Start(&Scenery::Swing, Ref(&shot->Object()));
}

Routine Scenery::Swing(Ref<SceneObject> shot) {
  constexpr double widest = 12, seconds = 0.4, swings = 2, heavy = 4;
  const auto* look = Get<SpriteRenderer>();
  // Wide sprites, such as houses, hardly swing.
  const double reach = widest / std::max(1.0, look->sprite->Size().x / heavy);
  while (shot && !look->Bounds().Contains(shot->Position())) co_await NextFrame();
  if (!shot || isSwinging || IsBlownAway()) co_return;
  isSwinging = true;
  const double rest = Object().LocalAngle();  // not 0 on a ceiling or a tilted beam
  const double began = Time::Now();
  for (double share = 0; share < 1 && !IsBlownAway(); share = (Time::Now() - began) / seconds) {
    Object().SetLocalAngle(rest - reach * (1 - share) * std::sin(share * swings * 2 * M_PI));
    co_await NextFrame();
  }
  if (!IsBlownAway()) Object().SetLocalAngle(rest);
  isSwinging = false;
}

void Scenery::RememberSupport() {
  if (GetInParents<Body>()) return;  // it moves with the body that carries it
  const Rect look = Get<SpriteRenderer>()->Bounds();
  const double middle = look.Center().x;
  // Most sprites have their pivot at the foot, some in the middle, and some hang from a ceiling.
  for (const Vec2 position : {Object().Position() - Vec2{0, maxGap}, Vec2{middle, look.min.y - maxGap},
                              Vec2{middle, look.max.y + maxGap}}) {
    for (DestructibleSprite* each : World::FindAll<DestructibleSprite>())
      if (each->IsGround() && each->IsSolidAt(position)) ground = each;
    if (!ground) continue;
    for (const double share : {-0.25, 0.0, 0.25})
      if (const Vec2 hold = position + Vec2{share * look.Size().x, 0}; ground->IsSolidAt(hold))
        holds.push_back(hold);
    break;
  }
  if (ground) ground->changed.Add(this, &Scenery::BlowAwayIfUnsupported);
}

void Scenery::BlowAwayIfUnsupported() {
  if (IsBlownAway() || !IsActiveAndEnabled()) return;
  if (!std::ranges::all_of(holds, [this](Vec2 hold) { return ground->IsSolidAt(hold); }))
    Tumble::BlowAway(Object());
}

bool Scenery::IsBlownAway() const { return Get<Tumble>(); }

}  // namespace quill
