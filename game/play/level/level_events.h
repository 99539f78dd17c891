// Events raised while a level is played. They outlive the postman, who is replaced by a new object after a
// revive, so one subscription lasts for the whole level.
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

// --- Progress through the level
inline Event<> enemyKilled;
inline Event<> stageCleared;   // the last enemy of the stage is dead
inline Event<bool> wayOpened;  // true: the player may finish the level; false: continue to the next stage
inline Event<> stagePassed;    // the move to the next stage begins, or the level is won
inline Event<Vec2> collected;  // position of the star or key taken
inline Event<const LevelResult&> levelWon;  // rewards are already paid and saved
inline Event<> wonByLeaving;  // the player left after the last enemy's death, which counts as a win
inline Event<Defeat, const LevelResult&> levelLost;

// --- Shots
inline Event<> attackedCastleEvent;  // a shot has reached the enemies, which wakes them
inline Event<bool> pulled;           // true: pulled far enough to shoot; false: not any more
inline Event<Weapon*, Projectile*> shotFired;
inline Event<bool> tapTaught;  // true: time stops until the player taps; false: the player has tapped
inline Event<Weapon*> firedWithoutAmmo;  // the player tried to fire this weapon, which is empty

// --- Refills. The two `Requested` events open a popup that offers them.
inline Event<Weapon*> shotsRequested;  // for this weapon
inline Event<Weapon*> ammoBought;      // for this weapon
inline Event<> manaRequested;
inline Event<Weapon*> ammoGiven;  // given by a pet

// --- The postman
inline Event<> inPosition;           // the postman is ready to shoot
inline Event<Component*> hpChanged;  // the postman's health has changed; passes the attacker, or null
inline Event<> playerDied;
inline Event<> reviveOffered;  // a revive is offered, at most once per level
inline Event<> respawnPlayer;  // the postman has been revived
inline Event<> stageEntered;   // the postman jumps onto the next stage; shots of the last one end
inline Event<> stageChanged;   // the postman has arrived on the next stage

// --- The boss of a stage
inline Event<int> bossWoke;  // passes the boss's health
inline Event<int> bossHurt;  // passes the damage
inline Event<> bossDied;

}  // namespace LevelEvents

}  // namespace quill
