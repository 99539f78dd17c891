// Switches for debugging and playtesting, set by game/devtools. All of them stay off in release builds.
#pragma once

namespace quill::Cheats {

inline bool godMode = false;                  // the postman takes no damage
inline bool infiniteAmmo = false;             // shots use no ammunition
inline bool infiniteMana = false;             // skills cost no mana
inline double forceMultiplyer = 1;            // applied to every shot's launch force
inline bool wholePath = false;                // the aiming dots continue to the point of impact
inline bool showLastTrajectory = false;       // dots of earlier shots stay on the screen
inline bool fanDebugging = false;             // draws where fans and trampolines deflect a shot
inline bool skipAds = false;                  // a rewarded video pays after one second; other ads are skipped
inline bool fakeInsufficientStorage = false;  // downloads of new seasons fail with "no space"

inline void Reset() {
  godMode = infiniteAmmo = infiniteMana = wholePath = showLastTrajectory = fanDebugging = skipAds =
      fakeInsufficientStorage = false;
  forceMultiplyer = 1;
}

}  // namespace quill::Cheats
