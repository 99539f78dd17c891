// The display over a running level.
#pragma once

#include "engine/ui/button.h"
#include "game/core/singleton.h"

namespace quill {

class LevelUI : public Component, public FoundInScene<LevelUI> {
 public:
  Ref<Button> nextStageBtn, endLevelBtn;

  void ShowNextButton(bool /*isEndLevel*/) {}
  void UpdateCollectible(int /*amount*/) {}
  void ShowHand() {}  // the lesson's, which shows how to pull
  void HideHand() {}
};

}  // namespace quill
