#include "game/play/devices/water/buoyant_object.h"

#include <cmath>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/base/tags.h"
#include "game/play/devices/water/floating_object.h"

namespace quill {

COMPONENT(BuoyantObject);

void BuoyantObject::Describe(Type<BuoyantObject>& type) {
  type.AddFields<&BuoyantObject::_buoys, &BuoyantObject::_buoyancy, &BuoyantObject::_drag,
                 &BuoyantObject::_angularDrag, &BuoyantObject::_wavesHeight, &BuoyantObject::_wavesFrequency,
                 &BuoyantObject::_wavesSpeed>();
}

void BuoyantObject::Init() {
  _body = Get<Body>();
  _body->SetKind(BodyType::Kinematic);
  for (Body* rider : Object().GetAllInChildren<Body>(true)) {
    if (rider == _body) continue;
    rider->SetKind(BodyType::Kinematic);
    rider->SetIsPlatform(true);
  }
}

HitResult BuoyantObject::Damage(const DamageArgs& hit) {
  constexpr double lurch = 80;  // impulse by which a hit pushes the raft down
  if (auto* brittle = Get<FloatingObject>()) return brittle->Damage(hit);
  if (!IsInited || hit.BalkDamage == 0) return HitResult::Ignored;
  _body->AddImpulseAt({0, -lurch}, hit.Point);
  for (const SceneObject* rider : std::vector<SceneObject*>(Object().Children()))
    if (rider->tag == Tags::Enemy) Strike(*rider, {.Point = rider->Position(), .From = hit.From});
  return HitResult::Stopped;
}

void BuoyantObject::OnPhysicsStep() {
  const Water* water = Water::Instance();
  if (!IsInited || !water || !water->IsReady()) return;
  _body->SetKind(BodyType::Dynamic);
  afloat += Time::physicsStep;
  Float(*water);
}

void BuoyantObject::Float(const Water& water) {
  // `reach`: height above the water up to which a float still counts as being in it.
  constexpr double freeDrag = 0.05, reach = 0.5;
  const double firmness = _buoyancy * Time::physicsStep * 1000;
  bool isInWater = false;
  for (const Ref<SceneObject>& buoy : _buoys) {
    const Vec2 at = buoy->Position();
    const double depth = water.SurfaceYAt(at.x) - at.y;
    if (depth < -reach) continue;
    isInWater = true;
    const double wave = _wavesHeight * std::sin(_wavesFrequency * (at.x + afloat * _wavesSpeed));
    _body->AddForceAt({0, firmness * (depth + wave)}, at);
  }
  _body->SetDrag(isInWater ? _drag : freeDrag);
  _body->SetAngularDrag(isInWater ? _angularDrag : freeDrag);
}

}  // namespace quill
