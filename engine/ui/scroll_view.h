// Shows part of a larger content, which a finger can drag. The content keeps gliding after release.
#pragma once

#include <optional>

#include "engine/object/event.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/pointer.h"

namespace quill {

class ScrollView final : public Component, public PointerHandler {
 public:
  static void Describe(Type<ScrollView>& type);

  Ref<UiFrame> content;
  bool horizontal = true;
  bool vertical = true;

  // 0 is the left or lower end, 1 the right or upper end.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  void SetHorizontalPosition(double position) { SetNormalizedPosition({position, NormalizedPosition().y}); }
  void SetVerticalPosition(double position) { SetNormalizedPosition({NormalizedPosition().x, position}); }
  // Animates the content to a position. Ignored while a finger drags the list. A drag that begins during the
  // animation takes effect once the animation has ended.
  void ScrollTo(Vec2 position, double seconds, Ease ease = Ease::OutQuad);
  void Stop();
  // Stops the gliding content because a finger touched it. Returns true if the list was moving: then the tap
  // was meant to stop it, not to press a button that was passing by.
  bool Catch();
  // True if the view itself moved a moment ago. A tap may then be meant for what was there before.
  bool HasViewJustMoved() const;

  Event<Vec2> moved;

  void OnDisable() override;
  void OnLateFrame() override;
  bool OnPointerDown(const PointerEvent&) override;
  bool OnDragBegin(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;
  void OnDragEnd(const PointerEvent&) override;
  bool OnWheel(double turns) override;

 private:
  UiFrame& View() const;
  Vec2 Overshoot() const;  // how far the content is pulled past an edge
  void MoveContentBy(Vec2 offset);
  void ApplyInertia();
  bool IsAccidentalDrag(const PointerEvent&) const;
  void MeasureSpeed();  // updates the speed from the drag

  Vec2 speed;        // units per second
  Vec2 wheelOffset;  // distance left to scroll after a turn of the mouse wheel
  Tween scrolling;
  Vec2 lastContentPosition;   // in the last frame
  Vec2 lastViewPosition;      // in the last frame, in the world
  double viewMovedAt = -1;    // when the view itself last moved
  bool wasMoving = false;     // moved in the last frame, for whatever reason
  std::optional<int> finger;  // the one that drags the content: the last to begin a drag
  double lastMoveTime = 0;    // when the dragging finger last moved the content
  Vec2 pulled;                // distance dragged in this frame
};

// Clips the object's descendants to its frame.
class ClipFrame final : public Component {};

}  // namespace quill
