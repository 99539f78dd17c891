#include "game/play/devices/power/cable.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/object/template.h"
#include "engine/physics/queries.h"
#include "engine/render/line_renderer.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/play/devices/power/device_button.h"
#include "game/play/devices/power/power_generator.h"
#include "game/play/devices/power/powered_device.h"
#include "game/play/structures/rope.h"

namespace quill {

COMPONENT(Cable);

namespace {

constexpr double reach = 0.5;           // maximum distance between connected ends
constexpr double buttonProtection = 7;  // hits this close to a button don't break its cables
// Seconds before an unused plug begins to fade, and seconds that the fading takes.
constexpr double hangTime = 2, fadeTime = 3;

template <class T, class Found>
void ForEachCircuitPartNear(Vec2 position, const SceneObject& self, Found found) {
  Collider* buffer[20];
  for (const Collider* each :
       Physics::InCircle(position, reach, buffer, {.layers = Layers::Mask(Layer::Default)}))
    if (T* match = each->Object().GetInParents<T>(); match && &match->Object() != &self) found(*match);
}

}  // namespace

void Cable::Describe(Type<Cable>& type) {
  type.AddFields<&Cable::isUnbreakable, &Cable::poweredDevice>();
  type.AddChildReferences<&Cable::cableEnd, &Cable::dummyCable>();
}

Polyline Cable::Path() const {
  Polyline path;
  for (const Vec2 each : Get<EdgeCollider>()->Points()) path.points.push_back(Object().ToWorld(each));
  return path;
}

void Cable::Init() {
  if (!poweredDevice) poweredDevice = GetInParents<PoweredDevice>();
  const std::vector<Vec2> path = Path().points;
  auto& line = *Get<LineRenderer>();
  line.inWorld = true;
  line.points = path;
  cableEnd->SetPosition(path.front());
  Start(&Cable::GetConnectedCablesAndGenerators);
}

// --- Connections

// Waits a physics step, because colliders that were created in this frame can't be found yet.
Routine Cable::GetConnectedCablesAndGenerators() {
  co_await PhysicsStep();
  const std::vector<Vec2> path = Path().points;
  const SceneObject& self = Object();
  ForEachCircuitPartNear<Cable>(path.front(), self,
                                [&](Cable& each) { startAdjacentCables.push_back(each); });
  ForEachCircuitPartNear<Cable>(path.back(), self, [&](Cable& each) { endAdjacentCables.push_back(each); });
  ForEachCircuitPartNear<PowerGenerator>(path.front(), self, [&](PowerGenerator& each) {
    each.generatorBroken.Remove(this, &Cable::BreakAtGenerator);
    each.generatorBroken.Add(this, &Cable::BreakAtGenerator);
    for (SceneObject* plugged : {cableEnd.Get(), &dummyCable->Object()}) plugged->SetParent(&each.Object());
  });
  ForEachCircuitPartNear<DeviceButton>(path.front(), self, [&](DeviceButton& each) {
    each.activated.Remove(this, &Cable::ActivateAllDevices);
    each.activated.Add(this, &Cable::ActivateAllDevices);
    buttons.push_back(each.Object());
  });
}

std::vector<Cable*> Cable::Network() {
  std::vector<Cable*> network{this};
  for (std::size_t i = 0; i < network.size(); ++i)
    for (const Ref<Cable>& next : network[i]->endAdjacentCables)
      if (next && !next->isBroken && std::ranges::find(network, next.Get()) == network.end())
        network.push_back(next.Get());
  return network;
}

void Cable::DeactivateAllDevices() {
  for (const Cable* each : Network())
    if (each->poweredDevice && each->poweredDevice->isPowerDriven) each->poweredDevice->Deactivate();
}

void Cable::ActivateAllDevices() {
  for (const Cable* each : Network())
    if (auto* device = dynamic_cast<ButtonDevice*>(each->poweredDevice.Get())) device->ActivateDevice();
}

// --- Breaking

HitResult Cable::Damage(const DamageArgs& hit) {
  if (isBroken || isUnbreakable || !hit.BreaksDevices() || IsCloseToButton(hit)) return HitResult::Ignored;
  BreakCable(hit.Origin());
  return HitResult::FliesOn;
}

bool Cable::IsCloseToButton(const DamageArgs& hit) const {
  const double protection = hit.Reach > 0 ? 2 * hit.Reach : buttonProtection;
  return std::ranges::any_of(buttons, [&](const Ref<SceneObject>& each) {
    return each && Distance(each->Position(), hit.From) < protection;
  });
}

void Cable::BreakCable(Vec2 position) {
  if (std::exchange(isBroken, true)) return;
  DeactivateAllDevices();
  CheckStartConnections();
  for (const Ref<Cable>& each : startAdjacentCables)
    if (each && each->isBroken) each->CheckStartConnections();
  for (const Ref<Cable>& each : endAdjacentCables)
    if (each && each->isBroken) each->DisappearConnector();
  ShowLoosePieces(position);
}

void Cable::OnFrame() {
  constexpr double slack = 1;
  if (!IsInited || isBroken) return;
  const Vec2 end = Get<LineRenderer>()->points.back();
  if (Distance(Path().points.back(), end) > slack) BreakCable(end);  // the device has fallen
}

void Cable::BreakAtGenerator() {
  if (!isBroken) BreakCable(Get<LineRenderer>()->points.front());
}

// Removes the plug, unless an unbroken cable is connected there.
void Cable::CheckStartConnections() {
  const bool leadsSomewhere = std::ranges::any_of(
      startAdjacentCables, [](const Ref<Cable>& each) { return each && !each->isBroken; });
  if (!leadsSomewhere) Invoke(&Cable::DisappearConnector, hangTime);
}

void Cable::DisappearConnector() {
  if (cableEnd) Tween::Fade(*cableEnd->Get<SpriteRenderer>(), 0, fadeTime);
}

void Cable::ShowLoosePieces(Vec2 cut) {
  constexpr double stump = 0.2;  // shorter pieces aren't shown
  const Polyline path{Get<LineRenderer>()->points};
  const double cutAt = path.ClosestOffset(cut), length = path.Length();
  if (length - cutAt > stump) {
    Polyline rest = path.Part(cutAt, length);
    std::ranges::reverse(rest.points);
    Instantiate(dummyCable->Object(), {.parent = &Object()}).Get<Rope>()->HangFreely(rest);
  }
  if (cutAt > stump) dummyCable->HangFreely(path.Part(0, cutAt));
  Get<LineRenderer>()->SetEnabled(false);
  Get<EdgeCollider>()->SetEnabled(false);
}

}  // namespace quill
