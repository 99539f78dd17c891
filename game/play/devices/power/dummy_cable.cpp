#include "game/play/devices/power/dummy_cable.h"

#include "engine/object/fields.h"
#include "engine/render/line_renderer.h"
#include "engine/tween/tween.h"

namespace quill {

COMPONENT(DummyCable);

void DummyCable::Setup(const Polyline& laid) {
  constexpr double hangTime = 2;
  strand.emplace(laid);
  Object().SetActive(true);
  Invoke(&DummyCable::Disappear, hangTime);
}

void DummyCable::OnPhysicsStep() {
  strand->Step();
  std::vector<Vec2>& points = Get<LineRenderer>()->points;
  points.clear();
  for (int i = 0; i < strand->Count(); ++i) points.push_back(strand->At(i));
}

void DummyCable::Disappear() {
  constexpr double fadeTime = 3;
  auto& line = *Get<LineRenderer>();
  Tween::Value(this, 1, 0, fadeTime, [&line](double left) {
    line.SetColor(Color().WithAlpha(static_cast<float>(left)));
  }).Then([this] { Object().Destroy(); });
}

}  // namespace quill
