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
  type.Fields<&ScrollView::content, &ScrollView::horizontal, &ScrollView::vertical>();
}

namespace {

constexpr double slowdown = 0.135;  // how much of the speed is left after a second
constexpr double elasticity = 0.1;  // seconds to spring back
constexpr double slow = 150;        // units a second: there a finger hits what it means

// A finger in the view's own coordinates.
Vec2 Local(const UiFrame& view, Vec2 pixels) {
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

// One axis: how far the content has been pulled off an edge of the view.
double Gap(double viewMin, double viewMax, double min, double max) {
  if (max - min <= viewMax - viewMin) return 0;
  return min > viewMin ? min - viewMin : max < viewMax ? max - viewMax : 0;
}

}  // namespace

UiFrame& ScrollView::View() const { return *Get<UiFrame>(); }

Vec2 ScrollView::Overshoot() const {
  const Rect view = View().LocalRect(), whole = ContentRect(*content);
  return {Gap(view.min.x, view.max.x, whole.min.x, whole.max.x),
          Gap(view.min.y, view.max.y, whole.min.y, whole.max.y)};
}

void ScrollView::MoveBy(Vec2 way) {
  if (!horizontal) way.x = 0;
  if (!vertical) way.y = 0;
  if (way == Vec2{}) return;
  content->SetPosition(content->Position() + way);
  moved.Raise(NormalizedPosition());
}

Vec2 ScrollView::NormalizedPosition() const {
  if (!content) return {};
  const Rect view = View().LocalRect(), whole = ContentRect(*content);
  const Vec2 room = whole.Size() - view.Size();
  return {room.x > 0 ? (view.min.x - whole.min.x) / room.x : 0,
          room.y > 0 ? (view.min.y - whole.min.y) / room.y : 0};
}

void ScrollView::SetNormalizedPosition(Vec2 wanted) {
  if (!content) return;
  const Rect view = View().LocalRect(), whole = ContentRect(*content);
  const Vec2 room = whole.Size() - view.Size(), now = NormalizedPosition();
  content->SetPosition(content->Position() + Vec2{room.x > 0 ? (now.x - wanted.x) * room.x : 0,
                                                  room.y > 0 ? (now.y - wanted.y) * room.y : 0});
  moved.Raise(NormalizedPosition());
}

void ScrollView::ScrollTo(Vec2 goal, double seconds, Ease ease) {
  if (finger) return;
  Stop();
  if (seconds <= 0) return MoveBy(goal - content->Position());
  scrolling = Tween::To(
      this, goal, seconds, [this] { return content->Position(); },
      [this](Vec2 at) { MoveBy(at - content->Position()); });
  scrolling.With(ease).InRealTime();
}

void ScrollView::Stop() {
  scrolling.Kill();
  speed = wheelWay = {};
}

bool ScrollView::Catch() {
  speed = wheelWay = {};
  return flies;
}

bool ScrollView::HasJustCome() const {
  constexpr double firstSight = 0.3;  // seconds
  return Time::SeenNow() < cameAt + firstSight;
}

void ScrollView::OnDisable() {
  Stop();
  finger.reset();
  flies = false;
}

bool ScrollView::OnPointerDown(const PointerEvent&) {
  Catch();
  return true;
}

// Across, where it can't follow, a thumb that taps may slip farther.
bool ScrollView::IsSlip(const PointerEvent& event) const {
  constexpr double farthest = 0.04;  // of the screen's height
  const Vec2 way = event.position - event.pressPosition;
  const Vec2 along{horizontal ? way.x : 0, vertical ? way.y : 0};
  return along.Length() < way.Length() / 2 && way.Length() < farthest * Screen::Size().y;
}

bool ScrollView::OnDragBegin(const PointerEvent& event) {
  if (!content || !Live() || scrolling.Playing() || IsSlip(event)) return false;
  Stop();
  finger = event.finger;
  return true;
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (!content || finger != event.finger) return;
  Vec2 way = Local(View(), event.position) - Local(View(), event.position - event.movement);
  // Beyond an edge the content follows more and more slowly.
  const Vec2 over = Overshoot(), size = View().Size();
  const auto resist = [&](double& step, double gap, double length) {
    if (gap * step > 0) step *= std::max(0.0, 0.55 * (1 - std::abs(gap) / length));
  };
  resist(way.x, over.x, size.x);
  resist(way.y, over.y, size.y);
  MoveBy(way);
  pulled = way;
}

void ScrollView::OnDragEnd(const PointerEvent& event) {
  if (finger != event.finger) return;
  finger.reset();
  // It moved only for a part of this frame, which counts for a flick that had no other.
  if (speed == Vec2{}) FeelFinger();
  pulled = {};
  if (speed.Length() < slow) speed = {};
}

void ScrollView::FeelFinger() {
  constexpr double rest = 0.04;  // seconds
  const double gap = Time::RealNow() - lastMove;
  if (pulled == Vec2{}) {
    if (gap > rest) speed = {};
    return;
  }
  lastMove = Time::RealNow();
  // Many a screen draws more often than it feels the finger: its way took more than this one frame.
  constexpr double longestGap = 0.025;
  const double seconds = std::max({Time::RealDelta(), std::min(gap, longestGap), 1e-4});
  constexpr double memory = 0.4;  // of the speed, so that the last jitter before letting go counts little
  speed = speed * memory + std::exchange(pulled, {}) / seconds * (1 - memory);
}

bool ScrollView::OnWheel(double turns) {
  constexpr double way = 220;  // of one notch
  if (scrolling.Playing()) return true;
  speed = {};
  wheelWay += vertical ? Vec2{0, -turns * way} : Vec2{turns * way, 0};
  return true;
}

void ScrollView::OnLateFrame() {
  if (!content) return;
  MoveOn();
  const Vec2 way = content->Position() - std::exchange(place, content->Position());
  const Vec2 ownWay = Object().Position() - std::exchange(ownPlace, Object().Position());
  flies = ownWay != Vec2{} || way.Length() > slow * Time::RealDelta();
  if (ownWay != Vec2{}) cameAt = Time::SeenNow();
}

void ScrollView::MoveOn() {
  if (finger) return FeelFinger();
  const double seconds = Time::RealDelta();
  if (wheelWay != Vec2{}) {
    constexpr double haste = 14;
    const Vec2 step = wheelWay * (1 - std::exp(-haste * seconds));
    wheelWay = wheelWay.Length() < 1 ? Vec2{} : wheelWay - step;
    MoveBy(step);
    return MoveBy(-Overshoot());
  }
  const Vec2 over = Overshoot();
  if (speed == Vec2{} && over == Vec2{}) return;

  const auto glide = [&](double& axisSpeed, double gap) {
    if (gap != 0) {  // springs back, and arrives
      axisSpeed = 0;
      const double back = gap * (1 - std::exp(-seconds / elasticity));
      return std::abs(gap - back) < 0.5 ? -gap : -back;
    }
    axisSpeed *= std::pow(slowdown, seconds);
    if (std::abs(axisSpeed) < 1) axisSpeed = 0;
    return axisSpeed * seconds;
  };
  const double x = glide(speed.x, over.x), y = glide(speed.y, over.y);
  MoveBy({x, y});
}

}  // namespace quill
