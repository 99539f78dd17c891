#include "game/play/enemies/loose_hat.h"

#include "engine/anim/figure.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/effects/tumble.h"
#include "game/play/level/level_events.h"
#include "game/play/shots/projectile.h"

namespace quill {

COMPONENT(LooseHat);

void LooseHat::OnStart() {
  LevelEvents::shotFired.Add(this, [this](Weapon*, Projectile* shot) {
    if (shot && IsActiveAndEnabled()) Start(&LooseHat::FlyOffWhenGrazed, Ref(&shot->Object()));
  });
}

Routine LooseHat::FlyOffWhenGrazed(Ref<SceneObject> shot) {
  constexpr double thickness = 0.25;
  const auto isBrushed = [&] {
    Rect around = Get<SpriteRenderer>()->Bounds();
    around.Include(around.min, thickness);
    around.Include(around.max, thickness);
    return around.Contains(shot->Position());
  };
  while (shot && !isBrushed()) co_await NextFrame();
  if (shot && !std::exchange(hasFlownOff, true)) FlyOff();
}

// Takes along everything attached to the hat. On demons the crest is a horn, which stays on the head.
void LooseHat::FlyOff() {
  const Figure& wearer = *GetInParents<Figure>();
  SceneObject& hat = SceneObject::Create("Hat");
  hat.SetPosition(Object().Position());
  for (const char* name : {"helmet", "crest", "flap", "label", "steam"}) {
    SceneObject* part = wearer.Part(name);
    if (part && !(name == std::string_view("crest") && wearer.Part("horn"))) part->SetParent(&hat);
  }
  hat.Add<Tumble>();
}

}  // namespace quill
