#include "game/level_objects/parallax.h"

#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(Parallax);
COMPONENT(SkyLight);
COMPONENT(Turning);

void Parallax::Describe(Type<Parallax>& type) {
  type.Field("parallaxEffect", &Parallax::parallaxEffect);
  type.Field("length", &Parallax::length);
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

void SkyLight::Describe(Type<SkyLight>& type) { type.Field("fromMiddle", &SkyLight::fromMiddle); }

void SkyLight::OnLateFrame() {
  if (const Camera* camera = Camera::Main())
    Object().SetPosition({camera->Object().Position().x + fromMiddle, camera->View().max.y});
}

void Turning::Describe(Type<Turning>& type) { type.Field("speed", &Turning::speed); }

void Turning::OnFrame() { Object().SetLocalAngle(Object().LocalAngle() + speed * Time::Delta()); }

}  // namespace quill
