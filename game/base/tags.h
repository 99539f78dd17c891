// Tags tell collision handlers what an object is. The asset checker rejects any other tag in text files.
#pragma once

#include "engine/object/tag.h"

namespace quill::Tags {

// --- Parts of a level
inline const Tag Ground{"Ground"};  // also hillsides and ships' hulls
inline const Tag Wood{"Wood"};      // Wood, Stone, Metal and Glass are materials: see building_material.cpp
inline const Tag Stone{"Stone"};
inline const Tag Metal{"Metal"};
inline const Tag Glass{"Glass"};
inline const Tag ChainLink{"ChainLink"};
inline const Tag Barrel{"Barrel"};
inline const Tag Chest{"Chest"};
inline const Tag Star{"Star"};    // also the tower's keys
inline const Tag Fan{"Fan"};      // anything that deflects shots without stopping them: fans, trampolines
inline const Tag Cable{"Cable"};  // doesn't stop shots
inline const Tag Trap{"Trap"};    // spikes
inline const Tag STObstacle{"STObstacle"};            // stops the siege tower
inline const Tag ObjectDestroyer{"ObjectDestroyer"};  // the level's bounds and lava

// --- Characters and their equipment
inline const Tag Player1{"Player1"};
inline const Tag Enemy{"Enemy"};
inline const Tag BatteringRam{"BatteringRam"};
inline const Tag Hammer{"Hammer"};  // the siege tower's hammer
inline const Tag ShieldGen{"ShieldGen"};
inline const Tag EnergyShield{"EnergyShield"};  // protects the postman

// --- Projectiles and blasts
inline const Tag Rocket{"Rocket"};            // the postman's shots, and objects that are thrown like them
inline const Tag SkillRocket{"SkillRocket"};  // fired by one of the postman's skills
inline const Tag NukeBomb{"NukeBomb"};
inline const Tag Arrow{"Arrow"};            // fired by enemies
inline const Tag cannonBall{"cannonBall"};  // fired by enemies
inline const Tag impact{"impact"};          // the area of an explosion

// --- Weapons with special treatment
inline const Tag Annihilation{"annihilation"};
inline const Tag BilliardBall{"billiard-ball"};
inline const Tag MinigunBullet{"minigun-bullet"};
inline const Tag LaserBeam{"laser-beam"};

}  // namespace quill::Tags
