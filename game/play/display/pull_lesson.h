// The hand that shows how to pull: in the first level until it is won, and for weapons that are tried out.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class PullLesson final : public Component {
 public:
  static void Describe(Type<PullLesson>& type);
  static bool IsTeaching();  // the first level, not yet won
  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  void Offer();  // once he stands ready
  void ShowHand(bool show);

  Ref<SceneObject> tutorialHand, tutorialSign;
  Ref<SceneObject> tapHand;  // while a shot waits for its lesson

  bool hasShot = false;  // in this stage
  bool wasOffered = false;
  double showTutorialHandOnSecondStageTimer = 0;
};

}  // namespace quill
