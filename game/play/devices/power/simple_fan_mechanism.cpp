#include "game/play/devices/power/simple_fan_mechanism.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "game/base/layer.h"

namespace quill {

COMPONENT(SimpleFanMechanism);

void SimpleFanMechanism::Describe(Type<SimpleFanMechanism>& type) {
  type.AddFields<&SimpleFanMechanism::Const, &SimpleFanMechanism::K1, &SimpleFanMechanism::K2,
                 &SimpleFanMechanism::isOperational>();
}

void SimpleFanMechanism::OnEnable() {
  area = Get<Collider>();
  Register();
}

void SimpleFanMechanism::Deflect(Flight& flight) const {
  const bool isEnemys = flight.shot && flight.shot->Layer() == Layer::enemyProjectile;
  if (isOperational && !isEnemys && !flight.isHeavy && area->Contains(flight.position))
    flight.velocity += WindAt(flight.position, Object());
}

}  // namespace quill
