// Buttons and what looks like one.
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
// Tint multiplies the image's colour, Sprite swaps its picture for its namesake with "-down", Trigger sets an
// animator's trigger.
NAMED_ENUM(ButtonLook, None, Tint, Sprite, Trigger)

// What an authored button calls when clicked: { "object": "../Panel", "method": "Close", "with": 3 }.
struct ButtonCall {
  static void Describe(Type<ButtonCall>& type);
  Ref<SceneObject> object;  // none: the first component above the button that has the method
  std::string method;
  Json with;
};

class Button : public Component, public PointerHandler {
 public:
  static void Describe(Type<Button>& type);

  ButtonLook look = ButtonLook::Sprite;
  Ref<Image> image;                        // none: the one on the same object
  const Sprite* disabledSprite = nullptr;  // none: the picture stays
  std::array<Color, 5> colors{
      Color{}, Color{}, {0.78f, 0.78f, 0.78f, 1}, Color{}, {0.78f, 0.78f, 0.78f, 0.5f}};
  double fadeTime = 0.1;
  Ref<UiFrame> content;  // sinks with the face
  double sink = 0;       // by how many units
  std::vector<ButtonCall> calls;
  bool leadsBack = false;  // Escape and the phone's back key press it while a finger could
  bool leadsOn = false;    // whoever taps on in a hurry means the next of them, too

  // Listeners added while the game runs; RemoveAllListeners leaves the authored calls alone.
  Event<> clicked;
  void RemoveAllListeners() { clicked.Clear(); }
  void Click();  // as a finger would, if the button is interactable

  void SetInteractable(bool on);
  bool IsInteractable() const;  // groups above included

  ButtonState State() const { return state; }
  double CameAt() const { return cameAt; }  // as Time::SeenNow counts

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
  void UpdateState(bool instant = false);
  const Sprite* PressedSprite() const;

  bool interactable = true;
  bool isPressed = false;
  bool isOver = false;
  ButtonState state = ButtonState::Normal;
  Vec2 contentRest;
  double cameAt = 0;
};

}  // namespace quill
