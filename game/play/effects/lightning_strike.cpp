#include "game/play/effects/lightning_strike.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"

namespace quill {

COMPONENT(LightningStrike);

void LightningStrike::Describe(Type<LightningStrike>& type) {
  type.AddFields<&LightningStrike::_lightningRays>();
  type.AddChildReferences<&LightningStrike::_explosion>();
}

void LightningStrike::Send(Vec2 from, Vec2 target) {
  constexpr double lifetime = 1;
  SceneObject* strike = Assets::Instantiate("CloudStrike"_template, {.position = from, .active = false});
  if (!strike) return;
  strike->Get<LightningStrike>()->Initialize(target);
  strike->SetActive(true);  // only now: the first flash needs the target
  strike->Destroy(lifetime);
}

void LightningStrike::Initialize(Vec2 target) {
  constexpr double rayLength = 7;
  const Vec2 offset = target - Object().Position();
  Object().SetAngle(offset.Angle() + 90);
  for (const Ref<SceneObject>& each : _lightningRays) each->SetLocalScale({1, offset.Length() / rayLength});
  _explosion->SetPosition(target);
}

}  // namespace quill
