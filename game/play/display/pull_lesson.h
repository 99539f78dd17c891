// The hand that shows how to pull: in the first level until it is won, and for weapons that are tried out.
// While it teaches, the makers also learn how smoothly the game runs.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class PullLesson final : public Component {
 public:
  static void Describe(Type<PullLesson>& type);
  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  void Offer();  // once he stands ready
  void ShowHand(bool show);
  void OfferHandOnSecondStage();
  void CheckFPSAndSendEvent();

  Ref<SceneObject> tutorialHand, tutorialSign;
  Ref<SceneObject> tapHand;  // while a shot waits for its lesson

  bool hasShot = false;  // in this stage
  bool wasOffered = false;
  double showTutorialHandOnSecondStageTimer = 0;
  double deltaTime = 0;  // smoothed
};

}  // namespace quill
