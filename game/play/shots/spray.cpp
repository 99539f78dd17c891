#include "game/play/shots/spray.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/shots/projectile.h"

namespace quill {

void Spray::Describe(Type<Spray>& type) {
  type.AddFields<&Spray::shot, &Spray::count, &Spray::way, &Spray::spread, &Spray::jitter, &Spray::force,
                 &Spray::distance, &Spray::safeTime>();
}

std::vector<Ref<Projectile>> Spray::Launch(Vec2 center, Vec2 ahead, Vec2 back) const {
  std::vector<Ref<Projectile>> launched;
  if (shot.empty()) return launched;
  const Vec2 middle = way == SprayWay::Up ? Vec2{0, 1} : way == SprayWay::Ahead ? ahead : back;
  for (int i = 0; i < count; ++i) {
    const double angle = middle.Angle() + ((i + 0.5) / count - 0.5) * spread + Random::Range(-jitter, jitter);
    const Vec2 direction = FromAngle(angle);
    SceneObject* made =
        Assets::Instantiate(shot, {.position = center + direction * distance, .angle = angle});
    auto* projectile = made ? made->Get<Projectile>() : nullptr;
    if (!projectile) return launched;
    made->SetActive(true);
    if (safeTime > 0) projectile->DisableCollisions(safeTime);
    projectile->Shoot(direction, Random::Range(force.x, force.y));
    launched.push_back(projectile);
  }
  for (const Ref<Projectile>& each : launched) each->volley = launched;
  return launched;
}

}  // namespace quill
