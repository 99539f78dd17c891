#include "game/profile/catalogue/game_item_utils.h"

#include "game/profile/catalogue/game_item.h"

namespace quill::GameItemUtils {

namespace {

struct IconPlace {
  Pool projectile;
  double scale;
  double turn;
  Vec2 offset;
};

constexpr IconPlace places[] = {
    {Pool::QuadroRocket, 1, 0, {3.3, 7.8}},     {Pool::MiniGun_Bullet, 1.3, 28, {2, 9.2}},
    {Pool::PirateCannonBall, 1, 28, {0, -7.9}}, {Pool::PoisonRocket, 0.9, 0, {0, 0}},
    {Pool::BountyBullet, 0.75, 0, {0, -17}},    {Pool::DoomProjectile, 1.4, 0, {16.4, 8.7}},
    {Pool::GoldenRocket, 0.95, 0, {0, 0}},      {Pool::VolcanicFireball, 1.4, 0, {16.4, 8.7}},
    {Pool::NecromancerGrenade, 1.3, 0, {0, 0}}, {Pool::AnnihilationGunProjectile, 1, 0, {16.4, 8.7}},
};

constexpr IconPlace plain{Pool::None, 1, 0, {0, 0}};

const IconPlace& PlaceOf(Pool projectile) {
  for (const IconPlace& each : places)
    if (each.projectile == projectile) return each;
  return plain;
}

}  // namespace

double GetProjectileImageSize(const Weapon& weapon) {
  return PlaceOf(weapon.projectileInPool).scale * weapon.projectileIconScale;
}
double GetProjectileImageRotation(Pool projectile) { return PlaceOf(projectile).turn; }
Vec2 GetProjectileImageOffset(Pool projectile) { return PlaceOf(projectile).offset; }

Vec2 GetNoAmmoProjectileImageSize(const Weapon& weapon) {
  const double size = GetProjectileImageSize(weapon);
  return {-size, size};
}
Vec2 GetNoAmmoProjectileImageOffset(Pool projectile, double correction) {
  return {PlaceOf(projectile).offset.x * correction, 0};
}

}  // namespace quill::GameItemUtils
