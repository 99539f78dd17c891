#include "game/play/effects/tumble.h"

#include "engine/data/random.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/play/effects/particle_emitter.h"

namespace quill {

COMPONENT(Tumble);

void Tumble::BlowAway(SceneObject& thing) {
  constexpr int splinters = 12;
  for (Collider* each : thing.GetAllInChildren<Collider>()) each->SetEnabled(false);
  thing.Add<Tumble>().fades.Add(&thing, [](Vec2 middle) { ParticleEmitter::WoodBurst(middle, splinters); });
}

void Tumble::OnStart() { Start(&Tumble::Fly); }

Routine Tumble::Fly() {
  constexpr double seconds = 1.1, fadeTime = 0.3, gravity = 36;
  const Vec2 from = GetInChildren<SpriteRenderer>()->Bounds().Center(), arm = from - Object().Position();
  const double angle = Object().Angle();
  const Vec2 speed{Random::cosmetic.Range(-5.0, 5.0), Random::cosmetic.Range(17.0, 22.0)};
  const double spin = Random::cosmetic.Range(160.0, 420.0) * (speed.x > 0 ? -1 : 1);
  const double began = Time::Now();
  bool isWhole = true;
  for (double passed = 0; passed < seconds; passed = Time::Now() - began) {
    const Vec2 center = from + speed * passed - Vec2{0, gravity / 2 * passed * passed};
    Object().SetAngle(angle + spin * passed);
    Object().SetPosition(center - arm.Rotated(spin * passed));
    if (passed > seconds - fadeTime && std::exchange(isWhole, false)) {
      fades.Raise(center);
      for (SpriteRenderer* each : Object().GetAllInChildren<SpriteRenderer>())
        Tween::Fade(*each, 0, fadeTime);
    }
    co_await NextFrame();
  }
  Object().Destroy();
}

}  // namespace quill
