// What happens while a level is played. The postman may die and come back as a new figure: whoever listens
// here does so once, and for good.
#pragma once

#include "engine/data/names.h"
#include "engine/data/vec2.h"
#include "engine/object/event.h"

namespace quill {

class Component;
class Projectile;
struct LevelResult;
struct Weapon;

NAMED_ENUM(Defeat, Death, NoShots)

namespace LevelEvents {

// --- The way through the level
inline Event<> enemyKilled;
inline Event<> stageCleared;                // its last enemy is dead
inline Event<bool> wayOpened;               // on to the next stage, or (true) out of the level
inline Event<> stagePassed;                 // play moves on, or the level is won
inline Event<Vec2> collected;               // a star or key that hung there
inline Event<const LevelResult&> levelWon;  // whatever it brings is the player's already
inline Event<Defeat, const LevelResult&> levelLost;

// --- Shots
inline Event<> attackedCastleEvent;  // one has reached the enemies: they wake
inline Event<bool> pulled;           // far enough to shoot, or not any more
inline Event<Weapon*, Projectile*> shotFired;
inline Event<bool> tapTaught;          // time stands still until the player taps, or he has
inline Event<Weapon*> triggerClicked;  // of a weapon without a shot

// --- What has run out, and may be bought
inline Event<Weapon*> shotsWanted;
inline Event<Weapon*> ammoBought;
inline Event<> manaWanted;
inline Event<Weapon*> ammoGiven;  // by a pet

// --- The postman
inline Event<> inPosition;           // ready to shoot
inline Event<Component*> hpChanged;  // with whoever caused it, or nothing
inline Event<> playerDied;
inline Event<> lifeOffered;    // he may come back, once in a level
inline Event<> respawnPlayer;  // back from the dead
inline Event<> stageChanged;   // arrived on the next stage

// --- A boss, on his own stage
inline Event<int> bossWoke;  // with his health
inline Event<int> bossHurt;  // by so much
inline Event<> bossDied;

}  // namespace LevelEvents

}  // namespace quill
