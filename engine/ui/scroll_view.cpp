#include "engine/ui/scroll_view.h"

#include <algorithm>
#include <utility>

#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"

namespace quill {

COMPONENT(ScrollView);
COMPONENT(ClipFrame);

void ScrollView::Describe(Type<ScrollView>& type) {
  type.AddFields<&ScrollView::content, &ScrollView::horizontal, &ScrollView::vertical>();
}

namespace {

constexpr double slowdown = 0.135;  // fraction of the speed that remains after a second
constexpr double elasticity = 0.1;  // seconds; time constant for springing back
constexpr double slow = 150;        // units per second; slower content counts as resting, so it can be tapped

// Converts a finger's position to the view's own coordinates.
Vec2 ToViewCoordinates(const UiFrame& view, Vec2 pixels) {
  const Canvas* canvas = view.GetInParents<Canvas>();
  return view.Object().ToLocal(canvas ? canvas->ToWorld(pixels) : pixels);
}

Rect ContentRect(const UiFrame& content) {
  const Rect rect = content.LocalRect();
  const SceneObject& object = content.Object();
  const Vec2 at = object.LocalPosition(), scale = object.LocalScale();
  return {at + Vec2{rect.min.x * scale.x, rect.min.y * scale.y},
          at + Vec2{rect.max.x * scale.x, rect.max.y * scale.y}};
}

// How far the content has been pulled past an edge of the view, on one axis.
double EdgeOvershoot(double viewMin, double viewMax, double min, double max) {
  if (max - min <= viewMax - viewMin) return 0;
  return min > viewMin ? min - viewMin : max < viewMax ? max - viewMax : 0;
}

}  // namespace

UiFrame& ScrollView::View() const { return *Get<UiFrame>(); }

Vec2 ScrollView::Overshoot() const {
  const Rect view = View().LocalRect(), whole = ContentRect(*content);
  return {EdgeOvershoot(view.min.x, view.max.x, whole.min.x, whole.max.x),
          EdgeOvershoot(view.min.y, view.max.y, whole.min.y, whole.max.y)};
}

void ScrollView::MoveContentBy(Vec2 offset) {
  if (!horizontal) offset.x = 0;
  if (!vertical) offset.y = 0;
  if (offset == Vec2{}) return;
  content->SetPosition(content->Position() + offset);
  moved.Raise(NormalizedPosition());
}

Vec2 ScrollView::NormalizedPosition() const {
  if (!content) return {};
  const Rect view = View().LocalRect(), whole = ContentRect(*content);
  const Vec2 range = whole.Size() - view.Size();
  return {range.x > 0 ? (view.min.x - whole.min.x) / range.x : 0,
          range.y > 0 ? (view.min.y - whole.min.y) / range.y : 0};
}

void ScrollView::SetNormalizedPosition(Vec2 wanted) {
  if (!content) return;
  const Rect view = View().LocalRect(), whole = ContentRect(*content);
  const Vec2 range = whole.Size() - view.Size(), now = NormalizedPosition();
  content->SetPosition(content->Position() + Vec2{range.x > 0 ? (now.x - wanted.x) * range.x : 0,
                                                  range.y > 0 ? (now.y - wanted.y) * range.y : 0});
  moved.Raise(NormalizedPosition());
}

void ScrollView::ScrollTo(Vec2 position, double seconds, Ease ease) {
  if (finger) return;
  Stop();
  if (seconds <= 0) return MoveContentBy(position - content->Position());
  scrolling = Tween::To(
      this, position, seconds, [this] { return content->Position(); },
      [this](Vec2 at) { MoveContentBy(at - content->Position()); });
  scrolling.With(ease).InRealTime();
}

void ScrollView::Stop() {
  scrolling.Kill();
  speed = wheelOffset = {};
}

bool ScrollView::Catch() {
  speed = wheelOffset = {};
  return wasMoving;
}

bool ScrollView::HasViewJustMoved() const {
  constexpr double firstSight = 0.3;  // seconds
  return Time::ClampedRealNow() < viewMovedAt + firstSight;
}

void ScrollView::OnDisable() {
  Stop();
  finger.reset();
  wasMoving = false;
}

bool ScrollView::OnPointerDown(const PointerEvent&) {
  Catch();
  return true;
}

// True if a tapping thumb has only slipped a little at right angles to the scrolling direction.
bool ScrollView::IsAccidentalDrag(const PointerEvent& event) const {
  constexpr double farthest = 0.04;  // of the screen's height
  const Vec2 movement = event.position - event.pressPosition;
  const Vec2 along{horizontal ? movement.x : 0, vertical ? movement.y : 0};
  return along.Length() < movement.Length() / 2 && movement.Length() < farthest * Screen::Size().y;
}

bool ScrollView::OnDragBegin(const PointerEvent& event) {
  if (!content || !IsActiveAndEnabled() || scrolling.Playing() || IsAccidentalDrag(event)) return false;
  Stop();
  finger = event.finger;
  return true;
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (!content || finger != event.finger) return;
  Vec2 offset =
      ToViewCoordinates(View(), event.position) - ToViewCoordinates(View(), event.position - event.movement);
  // Past an edge, the content follows the finger less and less.
  const Vec2 over = Overshoot(), size = View().Size();
  const auto resist = [&](double& step, double overshoot, double length) {
    if (overshoot * step > 0) step *= std::max(0.0, 0.55 * (1 - std::abs(overshoot) / length));
  };
  resist(offset.x, over.x, size.x);
  resist(offset.y, over.y, size.y);
  MoveContentBy(offset);
  pulled = offset;
}

void ScrollView::OnDragEnd(const PointerEvent& event) {
  if (finger != event.finger) return;
  finger.reset();
  // The finger moved only during part of its last frame, so the speed measured there is too low. Use it only
  // for a flick so short that there is no other measurement.
  if (speed == Vec2{}) MeasureSpeed();
  pulled = {};
  if (speed.Length() < slow) speed = {};
}

void ScrollView::MeasureSpeed() {
  constexpr double rest = 0.04;  // seconds
  const double sinceLastMove = Time::RealNow() - lastMoveTime;
  if (pulled == Vec2{}) {
    if (sinceLastMove > rest) speed = {};
    return;
  }
  lastMoveTime = Time::RealNow();
  // Many screens are redrawn more often than they report touches, so the movement may have taken
  // longer than this frame.
  constexpr double longestGap = 0.025;
  const double seconds = std::max({Time::RealDelta(), std::min(sinceLastMove, longestGap), 1e-4});
  constexpr double memory = 0.4;  // weight of the previous speed; smooths the jitter before release
  speed = speed * memory + std::exchange(pulled, {}) / seconds * (1 - memory);
}

bool ScrollView::OnWheel(double turns) {
  constexpr double distance = 220;  // units per notch
  if (scrolling.Playing()) return true;
  speed = {};
  wheelOffset += vertical ? Vec2{0, -turns * distance} : Vec2{turns * distance, 0};
  return true;
}

void ScrollView::OnLateFrame() {
  if (!content) return;
  ApplyInertia();
  const Vec2 contentMovement = content->Position() - std::exchange(lastContentPosition, content->Position());
  const Vec2 viewMovement = Object().Position() - std::exchange(lastViewPosition, Object().Position());
  wasMoving = viewMovement != Vec2{} || contentMovement.Length() > slow * Time::RealDelta();
  if (viewMovement != Vec2{}) viewMovedAt = Time::ClampedRealNow();
}

void ScrollView::ApplyInertia() {
  if (finger) return MeasureSpeed();
  const double seconds = Time::RealDelta();
  if (wheelOffset != Vec2{}) {
    constexpr double rate = 14;  // per second; exponential slowdown
    const Vec2 step = wheelOffset * (1 - std::exp(-rate * seconds));
    wheelOffset = wheelOffset.Length() < 1 ? Vec2{} : wheelOffset - step;
    MoveContentBy(step);
    return MoveContentBy(-Overshoot());
  }
  const Vec2 over = Overshoot();
  if (speed == Vec2{} && over == Vec2{}) return;

  const auto glide = [&](double& axisSpeed, double overshoot) {
    if (overshoot != 0) {  // spring back, and finish exactly at the edge
      axisSpeed = 0;
      const double back = overshoot * (1 - std::exp(-seconds / elasticity));
      return std::abs(overshoot - back) < 0.5 ? -overshoot : -back;
    }
    axisSpeed *= std::pow(slowdown, seconds);
    if (std::abs(axisSpeed) < 1) axisSpeed = 0;
    return axisSpeed * seconds;
  };
  const double x = glide(speed.x, over.x), y = glide(speed.y, over.y);
  MoveContentBy({x, y});
}

}  // namespace quill
