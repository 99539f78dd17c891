// Shows a hand that demonstrates how to pull: in the first level until it is won, and for weapons that are
// tried out.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class PullLesson final : public Component {
 public:
  static void Describe(Type<PullLesson>& type);
  static bool IsTeaching();  // true in the first level, until it is won
  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  void ShowHandOnce();  // called when the postman is ready to shoot
  void ShowHand(bool show);

  Ref<SceneObject> tutorialHand, tutorialSign;
  Ref<SceneObject> tapHand;  // shown while time is stopped to wait for a tap

  bool hasShot = false;  // the player has fired in this stage
  bool wasHandShown = false;
  double showTutorialHandOnSecondStageTimer = 0;
};

}  // namespace quill
