// Physics layers by name. assets/data/layers.json defines which of them collide.
#pragma once

#include "engine/physics/layers.h"

namespace quill::Layer {

inline constexpr int Default = 0, TransparentFX = 1, NoContact = 2, Concrete = 3, Fuse = 6,
                     enemyProjectile = 7, enemy = 8, deadBody = 9, playerProjectile = 10, walkingEnemy = 11,
                     Ground = 12, spentProjectile = 13, penetratingProjectile = 14, flyingEnemy = 15,
                     looseFragment = 17, holder = 20, player = 21, undergroundObjects = 23, Triggers = 24,
                     impact = 26, Collectibles = 28;

inline constexpr std::uint32_t allGround = Layers::Mask(Concrete) | Layers::Mask(Ground);

}  // namespace quill::Layer
