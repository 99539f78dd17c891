#include "engine/render/camera.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/render/screen.h"
#include "engine/render/texture.h"

namespace quill {

COMPONENT(Camera);

namespace {

std::vector<Camera*> cameras;
const Tag mainCamera{"MainCamera"};

}  // namespace

void Camera::Describe(Type<Camera>& type) {
  type.AddFields<&Camera::size, &Camera::order, &Camera::layers, &Camera::background>();
}

const std::vector<Camera*>& Camera::All() { return cameras; }

Camera* Camera::Main() {
  const auto main =
      std::ranges::find_if(cameras, [](const Camera* each) { return each->Object().tag == mainCamera; });
  return main != cameras.end() ? *main : cameras.empty() ? nullptr : cameras.front();
}

void Camera::OnEnable() { cameras.push_back(this); }
void Camera::OnDisable() { std::erase(cameras, this); }

double Camera::Aspect() const {
  return target ? static_cast<double>(target->Width()) / target->Height() : Screen::Aspect();
}

Affine Camera::ToView(double aspect) const {
  const double degrees = Object().Angle();
  const auto toView = [&](Vec2 direction) {
    const Vec2 turned = direction.Rotated(-degrees);
    return Vec2{turned.x / (size * aspect), turned.y / size};
  };
  return {toView({1, 0}), toView({0, 1}), toView(-Object().Position())};
}

Rect Camera::View(double aspect) const {
  const Vec2 across = Vec2{size * aspect, 0}.Rotated(Object().Angle());
  const Vec2 up = Vec2{0, size}.Rotated(Object().Angle());
  const Vec2 reach{std::abs(across.x) + std::abs(up.x), std::abs(across.y) + std::abs(up.y)};
  return {Object().Position() - reach, Object().Position() + reach};
}

Vec2 Camera::ToScreen(Vec2 world) const {
  const Vec2 view = ToView(Aspect()).Point(world), screen = Screen::Size();
  return {(view.x + 1) / 2 * screen.x, (view.y + 1) / 2 * screen.y};
}

Vec2 Camera::ToWorld(Vec2 point) const {
  const Vec2 screen = Screen::Size();
  return ToView(Aspect()).InversePoint({point.x / screen.x * 2 - 1, point.y / screen.y * 2 - 1});
}

}  // namespace quill
