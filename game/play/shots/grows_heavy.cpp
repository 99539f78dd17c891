#include "game/play/shots/grows_heavy.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(GrowsHeavy);

void GrowsHeavy::Describe(Type<GrowsHeavy>& type) {
  type.AddFields<&GrowsHeavy::_gravityScale, &GrowsHeavy::_gravityChangeSpeed,
                 &GrowsHeavy::_gravityScaleDelay>();
}

void GrowsHeavy::OnPhysicsStep() {
  _gravityScaleDelay -= Time::physicsStep;
  if (_gravityScaleDelay > 0) return;
  Body& body = *Get<Body>();
  body.SetGravityScale(Lerp(body.GravityScale(), _gravityScale, _gravityChangeSpeed * Time::physicsStep));
}

}  // namespace quill
