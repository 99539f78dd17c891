// Where an ad may come between two scenes: not in a player's first levels, and not around waiting chests.
#pragma once

#include "game/base/open_scene.h"

namespace quill::InterAdController {

bool StatusInterstitialByScene(Scene from, Scene to);

}  // namespace quill::InterAdController
