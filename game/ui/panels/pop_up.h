// A panel of the scene that opens over a darkened screen. It is there all the time, hidden until somebody
// opens it, and keeps the ad beside the game away while it is open.
#pragma once

#include <functional>

#include "engine/object/hold.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"

namespace quill {

class CanvasGroup;

class PopUp : public Component {
 public:
  static void Describe(Type<PopUp>& type);

  // With independentUpdate everything runs on real time, as it must while the game is paused.
  virtual void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {});
  virtual void ClosePopup(bool independentUpdate = true, std::function<void()> onComplete = {});

  bool isOpen = false;
  Event<> Opening, Closing;

  // The one that was opened last and is still open.
  static PopUp* Topmost();
  // Whether the scene's menu is all that is to be seen, and he stays. No other time is right for what opens
  // by itself.
  static bool IsNothingOpen();

  void OnCreate() override;

  Ref<CanvasGroup> overlay;     // darkens the screen
  Ref<SceneObject> background;  // the panel itself
  Ref<Button> closeBtn;         // may be missing
  bool hidesMenu = false;       // the scene's

 private:
  void FadeOverlay(float from, float to, bool independentUpdate, std::function<void()> atEnd);

  Hold adAside, menu;
  Tween fade;
  float veil = 0;  // how much of the screen the overlay hides
  bool isClosing = false;
};

}  // namespace quill
