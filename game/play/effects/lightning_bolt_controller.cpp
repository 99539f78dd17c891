#include "game/play/effects/lightning_bolt_controller.h"

#include "engine/object/fields.h"
#include "engine/render/lightning.h"

namespace quill {

COMPONENT(LightningBoltController);

void LightningBoltController::Describe(Type<LightningBoltController>& type) {
  type.AddFields<&LightningBoltController::DelayToDestroy>();
}

void LightningBoltController::Init(SceneObject& start, SceneObject& end) {
  Origin = start;
  Target = end;
  for (Lightning* each : Object().GetAllInChildren<Lightning>()) {
    each->from = start;
    each->to = end;
  }
  if (DelayToDestroy > 0) Invoke(&LightningBoltController::AutoDestroy, DelayToDestroy);
}

void LightningBoltController::OnFrame() {
  constexpr double shortest = 0.5, longest = 80;
  const double length = Origin && Target ? Distance(Origin->Position(), Target->Position()) : 0;
  if (length < shortest || length > longest) AutoDestroy();
}

void LightningBoltController::AutoDestroy() {
  for (const Ref<SceneObject>& each : {Origin, Target, Ref(Object())})
    if (each) each->Destroy();
}

}  // namespace quill
