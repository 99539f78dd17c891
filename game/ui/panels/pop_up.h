// A panel that opens over a darkened screen. It is part of the scene and stays hidden until opened. While
// it is open, the rectangular ad is hidden.
#pragma once

#include <functional>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"

namespace quill {

class CanvasGroup;

class PopUp : public Component {
 public:
  static void Describe(Type<PopUp>& type);

  // With `independentUpdate` the animation runs in real time, as it must while the game is paused.
  virtual void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {});
  virtual void ClosePopup(bool independentUpdate = true, std::function<void()> onComplete = {});

  bool isOpen = false;
  Event<> Opening, Closing;

  // The popup that was opened last among those still open; null if there is none.
  static PopUp* Topmost();
  // True if no popup is open, the scene's menu is visible, and the player isn't leaving the scene. Check this
  // before anything opens by itself.
  static bool IsNothingOpen();
  // True while the player fights in a level. Even the answer to an earlier tap, such as a purchase that is
  // confirmed late, must not open a popup then.
  static bool WouldInterruptFight();

  void OnCreate() override;

  Ref<CanvasGroup> overlay;     // darkens the screen
  Ref<SceneObject> background;  // the panel itself
  Ref<Button> closeBtn;         // optional
  bool hidesMenu = false;       // hides the scene's menu while this popup is open

 private:
  void FadeOverlay(float from, float to, bool independentUpdate, std::function<void()> atEnd);

  ScopedHold hiddenAd, menu;  // hide the ad and the menu while the popup is open
  Tween fade;
  float overlayAlpha = 0;  // the overlay's opacity in the template
  Vec2 scale{1, 1};        // the panel's scale in the template
  bool isClosing = false;
};

}  // namespace quill
