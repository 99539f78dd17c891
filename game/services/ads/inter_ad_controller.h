// Where an ad may come between two scenes: not in a player's first levels, and not around waiting chests.
#pragma once

namespace quill::InterAdController {

bool StatusInterstitialByScene(int currentSceneIndex, int toSceneIndex);

}  // namespace quill::InterAdController
