#include "engine/ui/interface.h"

#include <algorithm>
#include <map>
#include <optional>
#include <vector>

#include "engine/input/input.h"
#include "engine/object/world.h"
#include "engine/render/drawing_order.h"
#include "engine/render/screen.h"
#include "engine/text/glyph_cache.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/double_tap_filter.h"
#include "engine/ui/frame.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"
#include "engine/ui/scroll_view.h"

namespace quill::Interface {

namespace {

constexpr double dragThreshold = 24;  // in units of 1/1200 of the screen's height; a tapping thumb moves less

struct Finger {
  PointerEvent event;
  Ref<SceneObject> over;
  Ref<PointerHandler> press;  // the handler that accepted the press
  Ref<PointerHandler> drag;
  bool onlyDrags = false;  // may scroll a list, but presses nothing
};

std::map<int, Finger> fingers;
DoubleTapFilter doubleTaps;
Ref<SceneObject> selected;
bool isLastPressIgnored = false;

// --- Hit test

std::vector<const Canvas*> CanvasesTopmostFirst() {
  std::vector<const Canvas*> canvases;
  for (const DrawingOrder::Entry& each : DrawingOrder::BackToFront())
    if (const Canvas* canvas = As<Canvas>(each.renderer)) canvases.push_back(canvas);
  std::ranges::reverse(canvases);
  std::stable_partition(canvases.begin(), canvases.end(),
                        [](const Canvas* each) { return each->IsInScreenSpace(); });
  return canvases;
}

bool ReceivesTouches(const Canvas& canvas) {
  for (const SceneObject* each = &canvas.Object(); each; each = each->Parent())
    if (const Canvas* above = each->Get<Canvas>();
        above && (!above->IsActiveAndEnabled() || !above->touchable))
      return false;
  return true;
}

bool IsClipped(const SceneObject& object, Vec2 point) {
  const ClipFrame* clip = object.Get<ClipFrame>();
  const UiFrame* frame = clip && clip->Enabled() ? object.Get<UiFrame>() : nullptr;
  return frame && !frame->ContainsWorld(point);
}

bool LetsTouchesThrough(const SceneObject& object) {
  for (const SceneObject* each = &object; each; each = each->Parent()) {
    const CanvasGroup* group = each->Get<CanvasGroup>();
    if (!group || !group->Enabled()) continue;
    const bool isHidden = group->alpha == 0 && !group->interactable;
    if (!group->blocksTouches || isHidden) return true;
    if (group->ignoresParents) return false;
  }
  return false;
}

bool IsInvisible(const SceneObject& object) {
  for (const SceneObject* each = &object; each; each = each->Parent()) {
    const CanvasGroup* group = each->Get<CanvasGroup>();
    if (!group || !group->Enabled()) continue;
    if (group->alpha == 0) return true;
    if (group->ignoresParents) return false;
  }
  return false;
}

bool Catches(const SceneObject& object, Vec2 point) {
  for (Component* each : object.Components()) {
    const auto* graphic = As<Graphic>(each);
    if (!graphic || !graphic->touchable || !graphic->IsActiveAndEnabled() ||
        object.World().Determinant() == 0)
      continue;
    Rect area = graphic->Frame().LocalRect();
    const Vec2 reach{graphic->reach, graphic->reach};
    area = {area.min - reach, area.max + reach};
    if (area.Contains(object.ToLocal(point)) && !LetsTouchesThrough(object)) return true;
  }
  return false;
}

// Children are above their parents, later siblings above earlier ones.
SceneObject* TopmostTouchableAt(SceneObject& object, Vec2 point) {
  if (!IsClipped(object, point))
    for (auto child = object.Children().rbegin(); child != object.Children().rend(); ++child)
      if ((*child)->ActiveSelf() && !(*child)->Get<Canvas>())
        if (SceneObject* found = TopmostTouchableAt(**child, point)) return found;
  return Catches(object, point) ? &object : nullptr;
}

// --- Event delivery

// Offers an event to the handlers on an object and then on its ancestors, until one returns true. Returns
// that handler, or null.
template <class Ask>
PointerHandler* Offer(SceneObject* from, Ask ask) {
  for (Ref<SceneObject> at = from; at; at = at->Parent())
    for (PointerHandler* each : at->GetAll<PointerHandler>()) {
      const auto* component = dynamic_cast<const Component*>(each);
      if (component->IsActiveAndEnabled() && !component->IsDestroyed() && ask(*each)) return each;
    }
  return nullptr;
}

void UpdateHover(Finger& finger, SceneObject* now) {
  const Ref<SceneObject> before = finger.over;
  if (before.Get() == now) return;
  finger.over = now;
  Offer(before.Get(), [&](PointerHandler& each) {
    const auto& holder = dynamic_cast<const Component&>(each).Object();
    if (!now || !now->IsSelfOrDescendantOf(holder)) each.OnPointerExit(finger.event);
    return false;
  });
  Offer(now, [&](PointerHandler& each) {
    const auto& holder = dynamic_cast<const Component&>(each).Object();
    if (!before || !before->IsSelfOrDescendantOf(holder)) each.OnPointerEnter(finger.event);
    return false;
  });
}

void Release(Finger& finger) {
  if (finger.press) finger.press->OnPointerUp(finger.event);
  finger.press = nullptr;
}

// Returns false if the player can't have meant this element: its list was moving or has just appeared, or the
// button is still invisible or appeared during rapid tapping. If the list was moving, this call stops it.
bool AcceptTap(const SceneObject* element, Vec2 pixels) {
  ScrollView* list = element ? element->GetInParents<ScrollView>() : nullptr;
  const bool isItem = list && list->content && element->IsSelfOrDescendantOf(list->content->Object());
  if (isItem && (list->Catch() || (list->HasViewJustMoved() && doubleTaps.IsNearLastTap(pixels))))
    return false;
  const Button* button = element ? element->GetInParents<Button>() : nullptr;
  return doubleTaps.AcceptTap(button, pixels) && !(button && IsInvisible(button->Object()));
}

void Press(Finger& finger, SceneObject* element) {
  finger.event.pressed = element;
  if (selected && (!element || !element->IsSelfOrDescendantOf(*selected))) selected = nullptr;
  finger.onlyDrags = !AcceptTap(element, finger.event.position);
  isLastPressIgnored = finger.onlyDrags;
  if (finger.onlyDrags) return;
  finger.press = Offer(element, [&](PointerHandler& each) { return each.OnPointerDown(finger.event); });
}

void Move(Finger& finger) {
  const double enough = dragThreshold * Screen::Size().y / 1200;
  if (!finger.drag && Distance(finger.event.position, finger.event.pressPosition) >= enough) {
    finger.drag = Offer(finger.event.pressed.Get(),
                        [&](PointerHandler& each) { return each.OnDragBegin(finger.event); });
    if (finger.drag) doubleTaps = {};  // a drag isn't rapid tapping
    if (finger.drag && finger.drag != finger.press) Release(finger);
  }
  if (finger.drag) finger.drag->OnDrag(finger.event);
}

void Lift(Finger& finger) {
  SceneObject* under = finger.over.Get();
  const bool wasDragged = finger.drag != nullptr;
  if (finger.drag) finger.drag->OnDragEnd(finger.event);
  Release(finger);
  if (!finger.event.isCanceled && !wasDragged && !finger.onlyDrags && under)
    Offer(finger.event.pressed.Get(), [&](PointerHandler& each) {
      const auto& holder = dynamic_cast<const Component&>(each).Object();
      return under->IsSelfOrDescendantOf(holder) && each.OnPointerClick(finger.event);
    });
  UpdateHover(finger, nullptr);
}

// Returns where a finger could press the element. If it can't, returns nullopt and sets the reason.
std::optional<Vec2> FindPressPoint(const UiFrame& frame, std::string& reason) {
  const SceneObject& object = frame.Object();
  const Canvas* canvas = object.GetInParents<Canvas>();
  if (!canvas) return std::nullopt;
  // Tries the center first, then points around it, because players still find the free part
  // of a covered button.
  const Rect area = frame.LocalRect();
  for (const Vec2 share :
       {Vec2{0.5, 0.5}, Vec2{0.25, 0.5}, Vec2{0.75, 0.5}, Vec2{0.5, 0.25}, Vec2{0.5, 0.75}}) {
    const Vec2 at{Lerp(area.min.x, area.max.x, share.x), Lerp(area.min.y, area.max.y, share.y)};
    const Vec2 pixels = canvas->ToPixels(object.ToWorld(at));
    const SceneObject* top = ElementAt(pixels);
    if (!Rect{{}, Screen::Size()}.Contains(pixels))
      reason = "it is off the screen";
    else if (!top)
      reason = "it hears no touches";
    else if (const Button* button = top->GetInParents<Button>(); button && !button->IsInteractable())
      reason = "it does not react";
    else if (top->IsSelfOrDescendantOf(object))
      return pixels;
    else
      reason = top->name + " lies above it";
  }
  return std::nullopt;
}

// Presses the button with `leadsBack`. While a popup is open, it covers the back button of the screen below,
// which therefore can't be pressed.
void GoBack() {
  for (Button* button : World::FindAll<Button>()) {
    const UiFrame* frame = button->leadsBack ? button->Get<UiFrame>() : nullptr;
    std::string reason;
    const std::optional<Vec2> point = frame ? FindPressPoint(*frame, reason) : std::nullopt;
    if (!point) continue;
    const PointerEvent event{.position = *point, .pressPosition = *point, .pressed = &button->Object()};
    Offer(&button->Object(), [&](PointerHandler& each) { return each.OnPointerClick(event); });
    return;
  }
}

}  // namespace

SceneObject* ElementAt(Vec2 pixels) {
  for (const Canvas* canvas : CanvasesTopmostFirst()) {
    if (!ReceivesTouches(*canvas)) continue;
    const Vec2 point = canvas->ToWorld(pixels);
    bool isCut = false;
    for (const SceneObject* above = canvas->Object().Parent(); above; above = above->Parent())
      isCut |= IsClipped(*above, point);
    if (isCut) continue;
    if (SceneObject* found = TopmostTouchableAt(canvas->Object(), point)) return found;
  }
  return nullptr;
}

SceneObject* Selected() { return selected.Get(); }
void Select(SceneObject* element) { selected = element; }

void HandleTouches() {
  GlyphCache::ClearIfStale();
  for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
    const auto known = fingers.find(touch.finger);
    const bool rests = touch.phase == TouchPhase::Stationary && known != fingers.end();
    SceneObject* element = rests ? known->second.over.Get() : ElementAt(touch.position);
    if (touch.phase == TouchPhase::Began) {
      if (!element) Input::PassToScene(touch.finger);
      fingers[touch.finger] = {};
      fingers[touch.finger].event = {touch.finger, touch.position, {}, touch.position, element};
    }
    const auto found = fingers.find(touch.finger);
    if (found == fingers.end()) continue;
    Finger& finger = found->second;
    finger.event.position = touch.position;
    finger.event.movement = touch.movement;

    UpdateHover(finger, element);
    if (touch.phase == TouchPhase::Began) Press(finger, element);
    if (touch.movement != Vec2{}) Move(finger);
    if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) continue;
    finger.event.isCanceled = touch.phase == TouchPhase::Cancelled;
    Lift(finger);
    fingers.erase(touch.finger);
  }
  if (const Input::Wheel& wheel = Input::GetWheel(); wheel.turns != 0)
    Offer(ElementAt(wheel.position), [&](PointerHandler& each) { return each.OnWheel(wheel.turns); });
  if (Input::BackDown()) GoBack();
}

bool FindClickPoint(std::string_view objectName, Vec2& pixels, std::string& reason) {
  reason = "there is no such element";
  for (const UiFrame* frame : World::FindAll<UiFrame>()) {
    if (frame->Object().name != objectName) continue;
    const std::optional<Vec2> point = FindPressPoint(*frame, reason);
    if (!point) continue;
    pixels = *point;
    return true;
  }
  return false;
}

bool WasLastPressIgnored() { return isLastPressIgnored; }

void Reset() {
  fingers.clear();
  doubleTaps = {};
  selected = nullptr;
  isLastPressIgnored = false;
}

}  // namespace quill::Interface
