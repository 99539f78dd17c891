#include "engine/render/renderer.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"

namespace quill {

void Material::Describe(Type<Material>& type) {
  type.AddFields<&Material::shader, &Material::amount, &Material::color>();
}

void Renderer::Describe(Type<Renderer>& type) {
  type.AddFields<&Renderer::order, &Renderer::material, &Renderer::maskInteraction>();
}

Rect BoxOf(const Rect& area, const Affine& transform) {
  const Vec2 half = area.Size() / 2, center = transform.Point(area.Center());
  const Vec2 reach{std::abs(transform.xAxis.x) * half.x + std::abs(transform.yAxis.x) * half.y,
                   std::abs(transform.xAxis.y) * half.x + std::abs(transform.yAxis.y) * half.y};
  return {center - reach, center + reach};
}

Affine Renderer::DrawnTransform() const {
  return Physics::InterpolatedTransform(Object(), Time::StepFraction());
}

}  // namespace quill
