// How components hear fingers on their element: class Slot : public Component, public PointerHandler.
// An event goes to the element under the finger first; where a method answers false, the one above it is
// asked.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class SceneObject;

struct PointerEvent {
  int finger = 0;
  Vec2 position;             // pixels from the lower left corner
  Vec2 movement;             // since the last frame
  Vec2 pressPosition;        // where the finger came down
  Ref<SceneObject> pressed;  // the element under it then
  bool isLost = false;       // it didn't let go: a call came, or the window lost it
};

class PointerHandler {
 public:
  virtual ~PointerHandler() = default;

  virtual bool OnPointerDown(const PointerEvent&) { return false; }
  virtual void OnPointerUp(const PointerEvent&) {}  // to whoever took the press, wherever the finger is
  virtual bool OnPointerClick(const PointerEvent&) { return false; }  // up on the same element, not dragged
  // All elements from the finger's up to the canvas hear these.
  virtual void OnPointerEnter(const PointerEvent&) {}
  virtual void OnPointerExit(const PointerEvent&) {}

  // A finger that moved far enough starts a drag, which ends a press on another element. As long as nobody
  // takes it, each further move asks again.
  virtual bool OnDragBegin(const PointerEvent&) { return false; }
  virtual void OnDrag(const PointerEvent&) {}  // to whoever took the drag
  virtual void OnDragEnd(const PointerEvent&) {}

  virtual bool OnWheel(double /*turns*/) { return false; }  // of the mouse above it, away from the player
};

}  // namespace quill
