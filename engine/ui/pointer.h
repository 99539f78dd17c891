// Lets a component receive touches on its element: class Slot : public Component, public PointerHandler.
// An event is sent to the element under the finger first, then to its parents until a method returns true.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class SceneObject;

struct PointerEvent {
  int finger = 0;
  Vec2 position;             // pixels from the screen's lower left corner
  Vec2 movement;             // since the last frame
  Vec2 pressPosition;        // where the finger touched down
  Ref<SceneObject> pressed;  // the element under the finger when it touched down
  bool isCanceled = false;   // canceled, by a phone call for example, and not lifted
};

class PointerHandler {
 public:
  virtual ~PointerHandler() = default;

  virtual bool OnPointerDown(const PointerEvent&) { return false; }
  // Sent to the handler that accepted the press, wherever the finger is lifted.
  virtual void OnPointerUp(const PointerEvent&) {}
  // Sent when the finger is lifted on the pressed element without having dragged anything.
  virtual bool OnPointerClick(const PointerEvent&) { return false; }
  // Sent to all elements from the one under the finger up to the canvas.
  virtual void OnPointerEnter(const PointerEvent&) {}
  virtual void OnPointerExit(const PointerEvent&) {}

  // Sent when a finger has moved far enough for a drag, and again with every further move until a handler
  // returns true. The element that was pressed is then released without a click.
  virtual bool OnDragBegin(const PointerEvent&) { return false; }
  virtual void OnDrag(const PointerEvent&) {}  // sent to the handler that accepted the drag
  virtual void OnDragEnd(const PointerEvent&) {}

  virtual bool OnWheel(double /*turns*/) { return false; }  // notches, positive away from the player
};

}  // namespace quill
