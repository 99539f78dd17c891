// What happens while a level is played. The postman may die and come back as a new figure: whoever listens
// here does so once, and for good.
#pragma once

#include "engine/object/event.h"

namespace quill {

class Component;
class Projectile;
struct Weapon;

namespace LevelEvents {

inline Event<> attackedCastleEvent;  // a shot has reached the enemies: they wake
inline Event<Weapon*, Projectile*> shotFired;

// --- The postman
inline Event<> inPosition;           // ready to shoot
inline Event<Component*> hpChanged;  // with whoever caused it, or nothing
inline Event<> playerDied;
inline Event<> respawnPlayer;  // back from the dead
inline Event<> stageChanged;   // arrived on the next stage

}  // namespace LevelEvents

}  // namespace quill
