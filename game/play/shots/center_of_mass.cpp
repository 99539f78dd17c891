#include "game/play/shots/center_of_mass.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"

namespace quill {

COMPONENT(CenterOfMass);

void CenterOfMass::Describe(Type<CenterOfMass>& type) {
  type.Field("_centerOfMass", &CenterOfMass::_centerOfMass);
}

void CenterOfMass::OnFrame() {
  if (Body* body = Get<Body>(); body && _centerOfMass)
    body->SetMassCenter(Object().ToLocal(_centerOfMass->Position()));
}

}  // namespace quill
