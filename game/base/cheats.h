// What developers switch on to try things out; see game/devtools. In the player's game all of it stays off.
#pragma once

namespace quill::Cheats {

inline bool godMode = false;       // the postman takes no damage
inline bool infiniteAmmo = false;  // shots are not counted
inline bool infiniteMana = false;  // nor what skills cost
inline bool wholePath = false;     // the dots go on to where the shot lands

inline void Reset() { godMode = infiniteAmmo = infiniteMana = wholePath = false; }

}  // namespace quill::Cheats
