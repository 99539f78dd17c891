// Debugging features, available in developer builds with this option:
//
//   quillfire --developer [LEVEL]
//
// It adds the debug panel to all scenes. LEVEL can be a level to start with, 0 for the test range, or the
// name of a scene.
#pragma once

#include <string>
#include <vector>

namespace quill::DeveloperTools {

void Open(const std::vector<std::string>& arguments);

// True once the first scene after loading is open. Levels can only be entered after that.
bool IsGameReady();
// Accepts the number or name of a level, 0 for the test range, or the name of a scene.
void EnterLevel(const std::string& level);

// Replaces the weapon in the postman's hands, with full ammunition. `type` is the weapon's template. Returns
// false if there is no such weapon.
bool GiveWeapon(const std::string& type);

}  // namespace quill::DeveloperTools
