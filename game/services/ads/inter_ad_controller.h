// Decides whether an ad may appear between two scenes: not in a new player's first levels, and not when a
// chest is waiting on the map.
#pragma once

#include "game/base/open_scene.h"

namespace quill::InterAdController {

bool StatusInterstitialByScene(Scene from, Scene to);

}  // namespace quill::InterAdController
