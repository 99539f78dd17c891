// Damaged versions of a machine's sprites, found by name: "pan" becomes "pan-damaged" or "pan-broken".
#pragma once

#include <string_view>
#include <vector>

namespace quill {

class SceneObject;
struct Sprite;

// Switches all sprites at and below `part` to their damaged version. Sprites without one stay as they are.
void ShowDamage(const SceneObject& part, std::string_view look = "-damaged");
std::vector<const Sprite*> DamagedLooks(const Sprite& whole);  // the damaged versions that exist

}  // namespace quill
