// Hands the player what chests, packs and ads give.
#pragma once

#include <vector>

#include "game/profile/catalogue/reward_data.h"

namespace quill {

struct Armor;
struct Weapon;

namespace RewardsReceiver {

// Gives all of it once a screen with the currency bar is open, which may be the next one. With autoEquip,
// items go on at once where there is room.
void Receive(std::vector<RewardData> rewards, bool autoEquip);

void Own(const Weapon& weapon);
void Own(const Armor& armor);
// Body armour and helmets only where none is worn; a weapon replaces the third one when all places are taken.
void Equip(Weapon& weapon);
void Equip(Armor& armor);
void ShowWorn(const Armor& armor);  // on the figure in the scene, if it was put on

}  // namespace RewardsReceiver

}  // namespace quill
