// What developers switch on to try things out; see game/devtools. In the player's game all of it stays off.
#pragma once

namespace quill::Cheats {

inline bool godMode = false;                  // the postman takes no damage
inline bool infiniteAmmo = false;             // shots are not counted
inline bool infiniteMana = false;             // nor what skills cost
inline double forceMultiplyer = 1;            // of every shot
inline bool wholePath = false;                // the dots go on to where the shot lands
inline bool showLastTrajectory = false;       // and stay after it, shot by shot
inline bool fanDebugging = false;             // dots where fans and trampolines bend a shot
inline bool skipAds = false;                  // a video pays after a second, others don't come
inline bool fakeInsufficientStorage = false;  // no season finds room on the phone

inline void Reset() {
  godMode = infiniteAmmo = infiniteMana = wholePath = showLastTrajectory = fanDebugging = skipAds =
      fakeInsufficientStorage = false;
  forceMultiplyer = 1;
}

}  // namespace quill::Cheats
