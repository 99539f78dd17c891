#include "game/play/view/parallax.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(Parallax);
COMPONENT(HangsFromView);
COMPONENT(VariedPlace);
COMPONENT(Turning);
COMPONENT(Rocking);

void Parallax::Describe(Type<Parallax>& type) {
  type.AddFields<&Parallax::parallaxEffect, &Parallax::length>();
}

void Parallax::OnStart() { startPos = Object().Position().x; }

void Parallax::OnLateFrame() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const double view = camera->Object().Position().x;
  const double left = view * (1 - parallaxEffect);
  if (left > startPos + length) startPos += length;
  if (left < startPos - length) startPos -= length;
  Object().SetPosition({view * parallaxEffect + startPos, Object().Position().y});
}

void HangsFromView::Describe(Type<HangsFromView>& type) { type.AddFields<&HangsFromView::fromMiddle>(); }

void HangsFromView::OnLateFrame() {
  if (const Camera* camera = Camera::Main())
    Object().SetPosition({camera->Object().Position().x + fromMiddle, camera->View().max.y});
}

void VariedPlace::Describe(Type<VariedPlace>& type) {
  type.AddFields<&VariedPlace::levels, &VariedPlace::ways, &VariedPlace::sizes>();
}

void VariedPlace::OnCreate() {
  if (!levels.empty() && std::ranges::count(levels, PlayedLevel::Current().number) == 0)
    return Object().SetActive(false);
  const std::size_t number = std::max(0, PlayedLevel::Current().number - 1);
  if (!ways.empty())
    Object().SetLocalPosition(Object().LocalPosition() + Vec2{ways[number % ways.size()], 0});
  if (!sizes.empty()) Object().SetLocalScale(Object().LocalScale() * sizes[number % sizes.size()]);
}

void Turning::Describe(Type<Turning>& type) { type.AddFields<&Turning::speed>(); }

void Turning::OnFrame() { Object().SetLocalAngle(Object().LocalAngle() + speed * Time::Delta()); }

void Rocking::Describe(Type<Rocking>& type) {
  type.AddFields<&Rocking::height, &Rocking::tilt, &Rocking::seconds>();
}

void Rocking::OnStart() {
  restPosition = Object().LocalPosition();
  phase = Random::cosmetic.Range(0.0, 2 * std::numbers::pi);
}

// The tilt is a quarter of a cycle ahead of the height, because a ship's bow rises first.
void Rocking::OnFrame() {
  phase += 2 * std::numbers::pi / seconds * Time::Delta();
  Object().SetLocalPosition(restPosition + Vec2{0, height * std::sin(phase)});
  Object().SetLocalAngle(tilt * std::cos(phase));
}

}  // namespace quill
