// Buttons: their visual states and click callbacks.
#pragma once

#include <string>
#include <vector>

#include "engine/data/color.h"
#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "engine/ui/pointer.h"

namespace quill {

class Graphic;
class Image;
struct Sprite;
class UiFrame;

NAMED_ENUM(ButtonState, Normal, Highlighted, Pressed, Selected, Disabled)
// How a button shows its state. Tint sets the image's color to that of the state in `colors`. Sprite shows
// the picture with the same name plus "-down" while pressed. Trigger sets the animator trigger named after
// the state.
NAMED_ENUM(ButtonLook, None, Tint, Sprite, Trigger)

// A click callback written in a template: { "object": "../Panel", "method": "Close", "with": 3 }.
struct ButtonCall {
  static void Describe(Type<ButtonCall>& type);
  Ref<SceneObject> object;  // if empty, the nearest object with the method, from the button upwards
  std::string method;
  Json with;
};

class Button : public Component, public PointerHandler {
 public:
  static void Describe(Type<Button>& type);

  ButtonLook look = ButtonLook::Sprite;
  Ref<Image> image;                        // if empty, the one on the same object
  const Sprite* disabledSprite = nullptr;  // if null, the picture stays the same
  std::array<Color, 5> colors{
      Color{}, Color{}, {0.78f, 0.78f, 0.78f, 1}, Color{}, {0.78f, 0.78f, 0.78f, 0.5f}};
  double fadeTime = 0.1;
  Ref<UiFrame> content;  // moves down while the button is pressed
  double sink = 0;       // units by which `content` moves down
  std::vector<ButtonCall> calls;
  bool leadsBack = false;  // Escape and the back key press this button unless it is covered or disabled
  bool leadsOn = false;    // rapid taps may continue from one such button to the next; see DoubleTapFilter

  // For listeners added in code. RemoveAllListeners doesn't remove `calls`.
  Event<> clicked;
  void RemoveAllListeners() { clicked.Clear(); }
  void Click();  // like a tap: does nothing if the button isn't interactable

  void SetInteractable(bool on);
  void DisableFor(double seconds, bool inRealTime);  // SetInteractable(true) doesn't end it early
  bool IsInteractable() const;                       // false if a CanvasGroup above it isn't interactable

  ButtonState State() const { return state; }
  double AppearedAt() const { return appearedAt; }  // when it was last enabled, as Time::ClampedRealNow()

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  bool OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  bool OnPointerClick(const PointerEvent&) override;
  void OnPointerEnter(const PointerEvent&) override;
  void OnPointerExit(const PointerEvent&) override;

 protected:
  virtual void OnStateChanged(ButtonState state, bool instant);
  void Tint(Graphic& graphic, ButtonState state, bool instant) const;

 private:
  bool IsDisabledItself() const;  // ignores the CanvasGroups above it
  void UpdateState(bool instant = false);
  const Sprite* PressedSprite() const;

  bool interactable = true;
  double disabledUntil = 0;
  bool usesRealTime = false;  // for `disabledUntil`, instead of game time
  bool isPressed = false;
  bool isFingerOver = false;
  ButtonState state = ButtonState::Normal;
  Vec2 contentRestPosition;
  double appearedAt = 0;
};

}  // namespace quill
