#include "engine/input/input.h"

#include <algorithm>
#include <deque>
#include <string>

#include "engine/render/screen.h"
#include "engine/time/clock.h"

namespace quill::Input {

namespace {

struct FedEvent {
  int finger;
  TouchPhase phase;
  Vec2 position;
};

std::deque<FedEvent> waiting;
std::vector<Touch> touches;
Vec2 lastPosition;       // of the aiming finger
bool aimBegins = false;  // true in the frame in which a finger starts to aim
bool multitouch = true;
std::vector<std::string> waitingKeys, keys;
std::string waitingText, text;
Wheel waitingWheel, wheel;

Vec2 FromLowerLeft(Vec2 position) { return {position.x, Screen::Size().y - position.y}; }

void Feed(int finger, TouchPhase phase, Vec2 position) {
  waiting.push_back({finger, phase, FromLowerLeft(position)});
}

bool HasEnded(const Touch& touch) {
  return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

Touch* Find(int finger) {
  const auto found = std::ranges::find_if(touches, [&](const Touch& each) { return each.finger == finger; });
  return found == touches.end() ? nullptr : &*found;
}

const Touch* AimingTouch() {
  const auto found = std::ranges::find_if(touches, &Touch::isAiming);
  return found == touches.end() ? nullptr : &*found;
}

bool HasBarelyMoved(const Touch& touch, Vec2 from) {
  constexpr double roll = 0.05;  // of the screen's height; a resting palm moves by less
  return Distance(touch.position, from) < roll * Screen::Size().y;
}

bool IsResting(const Touch& touch) { return HasBarelyMoved(touch, touch.start); }

// Makes `next` the aiming touch. Returns false while another aiming touch is being dragged.
bool TakeAim(Touch& next) {
  const Touch* now = AimingTouch();
  if (now && now != &next && !IsResting(*now)) return false;
  // If no touch is aiming, `next` begins a new aim, even if its finger came down earlier: another finger may
  // have aimed and been lifted since.
  aimBegins = !now || next.phase == TouchPhase::Began;
  for (Touch& each : touches) each.isAiming = &each == &next;
  return true;
}

// In menus, a new touch replaces one that presses nothing, or one that has rested so long that the finger
// probably only holds the phone.
bool CanNewTouchReplace(const Touch& touch) {
  constexpr double longestTap = 0.5;  // seconds
  return !HasEnded(touch) && (touch.isInScene || Time::ClampedRealNow() > touch.restingSince + longestTap);
}

// Applies an event to the touches. Returns false if the event has to wait for the next frame, so that no
// phase is skipped: even a tap within one frame gets a Began and an Ended.
bool Take(const FedEvent& fed) {
  Touch* touch = Find(fed.finger);
  if (fed.phase == TouchPhase::Began) {
    if (touch && !HasEnded(*touch)) touch->phase = TouchPhase::Cancelled;  // its release was never reported
    if (!multitouch)
      for (Touch& each : touches)
        if (CanNewTouchReplace(each)) each.phase = TouchPhase::Cancelled;
    if (std::ranges::any_of(touches, HasEnded)) return false;
    if (multitouch || touches.empty())
      touches.push_back({.finger = fed.finger,
                         .phase = TouchPhase::Began,
                         .position = fed.position,
                         .start = fed.position,
                         .startedAt = Time::ClampedRealNow(),
                         .restPosition = fed.position,
                         .restingSince = Time::ClampedRealNow()});
    return true;
  }
  if (!touch) return true;
  if (HasEnded(*touch) || touch->phase == TouchPhase::Began) return false;
  if (fed.phase == TouchPhase::Cancelled) {
    touch->phase = fed.phase;
    return true;
  }
  const bool rested = IsResting(*touch);
  touch->movement += fed.position - touch->position;
  touch->position = fed.position;
  touch->phase = fed.phase;
  if (!HasBarelyMoved(*touch, touch->restPosition)) {
    touch->restPosition = touch->position;
    touch->restingSince = Time::ClampedRealNow();
  }
  if (touch->isInScene && rested && !IsResting(*touch) && TakeAim(*touch))
    for (Touch& each : touches)  // the others in the scene are resting palms
      if (each.isInScene && !each.isAiming) each.phase = TouchPhase::Cancelled;
  return true;
}

}  // namespace

const std::vector<Touch>& Touches() { return touches; }

bool PointerDown() { return std::ranges::count(touches, TouchPhase::Began, &Touch::phase) > 0; }
bool PointerDownInScene() { return aimBegins && PointerHeld(); }
bool PointerHeld() { return AimingTouch() && !HasEnded(*AimingTouch()); }
bool PointerUp() { return AimingTouch() && AimingTouch()->phase == TouchPhase::Ended; }
Vec2 PointerPosition() { return AimingTouch() ? AimingTouch()->position : lastPosition; }
Vec2 PointerStart() { return AimingTouch() ? AimingTouch()->start : lastPosition; }

void PassToScene(int finger) {
  Touch* touch = Find(finger);
  if (!touch) return;
  touch->isInScene = true;
  TakeAim(*touch);
}

void SetMultitouch(bool on) {
  if (std::exchange(multitouch, on) && !on) CancelAllTouches();  // touches from play must not act on the menu
}

const Wheel& GetWheel() { return wheel; }

bool KeyDown(std::string_view key) { return std::ranges::find(keys, key) != keys.end(); }
bool BackDown() { return KeyDown("Escape") || KeyDown("AC Back"); }
std::string_view TypedText() { return text; }

void FeedDown(int finger, Vec2 position) { Feed(finger, TouchPhase::Began, position); }
void FeedMove(int finger, Vec2 position) { Feed(finger, TouchPhase::Moved, position); }
void FeedUp(int finger, Vec2 position) { Feed(finger, TouchPhase::Ended, position); }
void FeedCancel(int finger) { waiting.push_back({finger, TouchPhase::Cancelled, {}}); }
void CancelAllTouches() {
  std::vector<int> fingers;
  for (const Touch& each : touches)
    if (!HasEnded(each)) fingers.push_back(each.finger);
  for (const FedEvent& each : waiting)  // not processed yet
    if (each.phase == TouchPhase::Began) fingers.push_back(each.finger);
  for (const int each : fingers) FeedCancel(each);
}
void FeedWheel(Vec2 position, double turns) {
  waitingWheel = {FromLowerLeft(position), waitingWheel.turns + turns};
}
void FeedKey(std::string_view key) { waitingKeys.emplace_back(key); }
void FeedText(std::string_view typed) { waitingText += typed; }

void BeginFrame() {
  aimBegins = false;
  std::erase_if(touches, HasEnded);
  for (Touch& each : touches) {
    each.phase = TouchPhase::Stationary;
    each.movement = {};
  }
  std::vector<int> held;  // fingers whose further events wait for the next frame
  std::deque<FedEvent> later;
  for (const FedEvent& fed : waiting) {
    const bool waits = std::ranges::find(held, fed.finger) != held.end() || !Take(fed);
    if (!waits) continue;
    held.push_back(fed.finger);
    later.push_back(fed);
  }
  waiting = std::move(later);
  if (AimingTouch()) lastPosition = AimingTouch()->position;
  wheel = std::exchange(waitingWheel, {});
  keys = std::exchange(waitingKeys, {});
  text = std::exchange(waitingText, {});
}

void Reset() {
  waiting.clear();
  touches.clear();
  waitingWheel = wheel = {};
  waitingKeys.clear();
  keys.clear();
  waitingText.clear();
  text.clear();
  lastPosition = {};
  multitouch = true;
}

}  // namespace quill::Input
