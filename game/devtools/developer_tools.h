// What a developer's build adds when it is started so:
//
//   quillfire --developer [LEVEL]     the debug panel in all scenes; straight into a level, 0 being the test
//   range, or into a scene
#pragma once

#include <string>
#include <vector>

namespace quill::DeveloperTools {

void Open(const std::vector<std::string>& arguments);

// Whether the game has got to its first real scene, from which a level can be entered.
bool IsGameUp();
// By its number or its name; 0 is the test range, and a scene's name leads there.
void EnterLevel(const std::string& level);

// Into the postman's hands, with all its shots; by its template. False when there is no such weapon.
bool GiveWeapon(const std::string& type);

}  // namespace quill::DeveloperTools
