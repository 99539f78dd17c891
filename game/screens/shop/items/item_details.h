// What the shop's cells, places and descriptions tell of an item besides its name and picture.
#pragma once

#include "engine/tween/tween.h"
#include "game/profile/progress/grant.h"

namespace quill {

// Fills those of the parts below that there are: "projectileImage", "healthBonusValue", "manaBonusValue",
// "manaCostText", which is what a skill costs with the pet that he has.
void ShowItemDetails(const SceneObject& parent, const AnyItem& item);

// A weapon or armour, on the postman who stands in the scene.
void TryOn(const AnyItem& item);

void PlayEquipSound(const AnyItem& item);
Tween ShakeInRefusal(SceneObject& place);  // it is taken

// Which is never taken off.
bool IsBasicWeapon(const AnyItem& item);

}  // namespace quill
