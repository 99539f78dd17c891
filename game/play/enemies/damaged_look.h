// Machines show what they have borne: their parts change to drawings of a name of its own, "pan" to
// "pan-damaged".
#pragma once

#include <string_view>
#include <vector>

namespace quill {

class SceneObject;
struct Sprite;

// All pictures of a part that have such a drawing. The others stay.
void ShowDamage(const SceneObject& part, std::string_view look = "-damaged");
std::vector<const Sprite*> DamagedLooks(const Sprite& whole);  // that there are

}  // namespace quill
