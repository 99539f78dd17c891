// Where a weapon's projectile icon stands in its frame: some are longer, some lie better turned.
#pragma once

#include "engine/data/vec2.h"
#include "game/base/pool.h"

namespace quill {

struct Weapon;

namespace GameItemUtils {

double GetProjectileImageSize(const Weapon& weapon);
double GetProjectileImageRotation(Pool projectile);  // degrees
Vec2 GetProjectileImageOffset(Pool projectile);
// In the bubble that says "no ammunition" the icon is mirrored.
Vec2 GetNoAmmoProjectileImageSize(const Weapon& weapon);
Vec2 GetNoAmmoProjectileImageOffset(Pool projectile, double correction);

}  // namespace GameItemUtils

}  // namespace quill
