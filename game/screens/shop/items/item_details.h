// What the shop's cells, places and descriptions tell of an item besides its name and picture.
#pragma once

#include "game/profile/progress/grant.h"

namespace quill {

class SceneObject;

// Fills those of the parts below that there are: "projectileImage", "healthBonusValue", "manaBonusValue",
// "manaCostText". Some pets lower what a skill costs.
void ShowItemDetails(const SceneObject& parent, const AnyItem& item, const Pet* helper = nullptr);

void PlayEquipSound(const AnyItem& item);

// Which never runs dry, and is never taken off.
bool IsBasicWeapon(const AnyItem& item);

}  // namespace quill
