// Shared by the shop's cells, slots and descriptions: an item's details besides its name and picture.
#pragma once

#include "engine/tween/tween.h"
#include "game/profile/progress/grant.h"

namespace quill {

// Shows the item's details in the children of `parent` that have these names, as far as they exist:
// "projectileImage", "healthBonusValue", "manaBonusValue" and "manaCostText". The current pet may reduce the
// mana cost that is shown.
void ShowItemDetails(const SceneObject& parent, const AnyItem& item);

// Puts a weapon or armor on the postman in the scene. Ignores other items.
void TryOn(const AnyItem& item);

void PlayEquipSound(const AnyItem& item);
Tween ShakeInRefusal(SceneObject& place);  // shows that a slot is taken

// The postman always carries the basic weapon: the player can't unequip it.
bool IsBasicWeapon(const AnyItem& item);

}  // namespace quill
