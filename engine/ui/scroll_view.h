// A window onto a larger content that a finger can move, and that glides on when let go.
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

  // 0 at the left or lower end, 1 at the right or upper one.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  void SetHorizontal(double position) { SetNormalizedPosition({position, NormalizedPosition().y}); }
  void SetVertical(double position) { SetNormalizedPosition({NormalizedPosition().x, position}); }
  // Takes the content to a place, unless a finger drags it. One that comes on the way has it once it is
  // there.
  void ScrollTo(Vec2 place, double seconds, Ease ease = Ease::OutQuad);
  void Stop();
  // A finger comes down on it. True if it flew: then that is what the finger came for, not the button that
  // was passing by.
  bool Catch();
  bool HasJustCome() const;  // slid in itself, where something else was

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
  Vec2 Overshoot() const;  // how far the content has left an edge
  void MoveBy(Vec2 way);
  void MoveOn();
  bool IsSlip(const PointerEvent&) const;
  void FeelFinger();  // how fast it is

  Vec2 speed;     // units a second
  Vec2 wheelWay;  // still to go
  Tween scrolling;
  Vec2 place, ownPlace;       // of the content within it, and its own in the world, both a frame ago
  double cameAt = -1;         // when its own last changed
  bool flies = false;         // whatever moves it
  std::optional<int> finger;  // that drags it: the last to begin
  double lastMove = 0;        // when that finger last moved it
  Vec2 pulled;                // by how much it has in this frame
};

// Cuts off what reaches beyond its frame.
class ClipFrame final : public Component {};

}  // namespace quill
