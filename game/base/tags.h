// What things count as for those that they meet. Text files can give no other tags than these.
#pragma once

#include "engine/object/tag.h"

namespace quill::Tags {

// --- What a level is built of
inline const Tag Ground{"Ground"};  // hulls and hillsides too
inline const Tag Wood{"Wood"};      // these four are materials: see building_material.cpp
inline const Tag Stone{"Stone"};
inline const Tag Metal{"Metal"};
inline const Tag Glass{"Glass"};
inline const Tag ChainLink{"ChainLink"};
inline const Tag Barrel{"Barrel"};
inline const Tag Chest{"Chest"};
inline const Tag Star{"Star"};                        // a key too
inline const Tag Fan{"Fan"};                          // whatever blows or throws back, and stops no shot
inline const Tag Cable{"Cable"};                      // stops none either
inline const Tag Trap{"Trap"};                        // spikes
inline const Tag STObstacle{"STObstacle"};            // halts the siege tower
inline const Tag ObjectDestroyer{"ObjectDestroyer"};  // the level's edges, and lava

// --- Who fights in it
inline const Tag Player1{"Player1"};
inline const Tag Enemy{"Enemy"};
inline const Tag BatteringRam{"BatteringRam"};
inline const Tag Hammer{"Hammer"};  // the siege tower's
inline const Tag ShieldGen{"ShieldGen"};
inline const Tag EnergyShield{"EnergyShield"};  // the postman's

// --- What flies
inline const Tag Rocket{"Rocket"};            // his shots, and what is thrown like them
inline const Tag SkillRocket{"SkillRocket"};  // out of his book
inline const Tag NukeBomb{"NukeBomb"};
inline const Tag Arrow{"Arrow"};            // theirs
inline const Tag cannonBall{"cannonBall"};  // theirs too
inline const Tag impact{"impact"};          // where something has gone off

// --- Weapons that somebody tells from the others
inline const Tag Annihilation{"annihilation"};
inline const Tag BilliardBall{"billiard-ball"};
inline const Tag MinigunBullet{"minigun-bullet"};
inline const Tag LaserBeam{"laser-beam"};

}  // namespace quill::Tags
