#include "engine/input/input.h"

#include <algorithm>
#include <deque>
#include <string>

#include "engine/render/screen.h"
#include "engine/time/clock.h"

namespace quill::Input {

namespace {

struct Fed {
  int finger;
  TouchPhase phase;
  Vec2 position;
};

std::deque<Fed> waiting;
std::vector<Touch> touches;
Vec2 lastPlace;          // of the pointer
bool aimBegins = false;  // in this frame
bool multitouch = true;
std::vector<std::string> waitingKeys, keys;
std::string waitingText, text;
Wheel waitingWheel, wheel;

Vec2 FromBelow(Vec2 position) { return {position.x, Screen::Size().y - position.y}; }

void Feed(int finger, TouchPhase phase, Vec2 position) {
  waiting.push_back({finger, phase, FromBelow(position)});
}

bool IsOver(const Touch& touch) {
  return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

Touch* Find(int finger) {
  const auto found = std::ranges::find_if(touches, [&](const Touch& each) { return each.finger == finger; });
  return found == touches.end() ? nullptr : &*found;
}

const Touch* Pointer() {
  const auto found = std::ranges::find_if(touches, &Touch::aims);
  return found == touches.end() ? nullptr : &*found;
}

bool HasOnlyRolled(const Touch& touch, Vec2 from) {
  constexpr double roll = 0.05;  // a palm's, of the screen's height
  return Distance(touch.position, from) < roll * Screen::Size().y;
}

bool Rests(const Touch& touch) { return HasOnlyRolled(touch, touch.start); }

// False while another one pulls.
bool TakeAim(Touch& next) {
  const Touch* now = Pointer();
  if (now && now != &next && !Rests(*now)) return false;
  aimBegins = !now || next.phase == TouchPhase::Began;  // the other thumb may have taken it, and left again
  for (Touch& each : touches) each.aims = &each == &next;
  return true;
}

// In a menu a finger gives way to the next one if it presses nothing there, or has rested for so long that
// its thumb only holds the phone.
bool GivesWay(const Touch& touch) {
  constexpr double longestTap = 0.5;  // seconds
  return !IsOver(touch) && (touch.isInScene || Time::SeenNow() > touch.restsSince + longestTap);
}

// False when something in this frame must be seen first: where the finger came down, or that one has left. So
// a tap within one frame still comes and goes in two.
bool Take(const Fed& fed) {
  Touch* touch = Find(fed.finger);
  if (fed.phase == TouchPhase::Began) {
    if (touch && !IsOver(*touch)) touch->phase = TouchPhase::Cancelled;  // nobody told that it left
    if (!multitouch)
      for (Touch& each : touches)
        if (GivesWay(each)) each.phase = TouchPhase::Cancelled;
    if (std::ranges::any_of(touches, IsOver)) return false;
    if (multitouch || touches.empty())
      touches.push_back({.finger = fed.finger,
                         .phase = TouchPhase::Began,
                         .position = fed.position,
                         .start = fed.position,
                         .cameAt = Time::SeenNow(),
                         .rest = fed.position,
                         .restsSince = Time::SeenNow()});
    return true;
  }
  if (!touch) return true;
  if (IsOver(*touch) || touch->phase == TouchPhase::Began) return false;
  const bool rested = Rests(*touch);
  touch->movement += fed.position - touch->position;
  touch->position = fed.position;
  touch->phase = fed.phase;
  if (!HasOnlyRolled(*touch, touch->rest)) {
    touch->rest = touch->position;
    touch->restsSince = Time::SeenNow();
  }
  if (touch->isInScene && rested && !Rests(*touch) && TakeAim(*touch))
    for (Touch& each : touches)  // what rests there while another one pulls is a palm
      if (each.isInScene && !each.aims) each.phase = TouchPhase::Cancelled;
  return true;
}

}  // namespace

const std::vector<Touch>& Touches() { return touches; }

bool PointerDown() { return std::ranges::count(touches, TouchPhase::Began, &Touch::phase) > 0; }
bool PointerDownInScene() { return aimBegins && PointerHeld(); }
bool PointerHeld() { return Pointer() && !IsOver(*Pointer()); }
bool PointerUp() { return Pointer() && Pointer()->phase == TouchPhase::Ended; }
Vec2 PointerPosition() { return Pointer() ? Pointer()->position : lastPlace; }
Vec2 PointerStart() { return Pointer() ? Pointer()->start : lastPlace; }

void LeaveToScene(int finger) {
  Touch* touch = Find(finger);
  if (!touch) return;
  touch->isInScene = true;
  TakeAim(*touch);
}

void SetMultitouch(bool on) {
  if (std::exchange(multitouch, on) && !on) FeedCancel();  // what they were doing was play
}

const Wheel& GetWheel() { return wheel; }

bool KeyDown(std::string_view key) { return std::ranges::find(keys, key) != keys.end(); }
std::string_view TypedText() { return text; }

void FeedDown(int finger, Vec2 position) { Feed(finger, TouchPhase::Began, position); }
void FeedMove(int finger, Vec2 position) { Feed(finger, TouchPhase::Moved, position); }
void FeedUp(int finger, Vec2 position) { Feed(finger, TouchPhase::Ended, position); }
void FeedCancel() {
  std::vector<Fed> ends;
  for (const Touch& each : touches)
    if (!IsOver(each)) ends.push_back({each.finger, TouchPhase::Cancelled, each.position});
  for (const Fed& each : waiting)  // came down after the last frame
    if (each.phase == TouchPhase::Began) ends.push_back({each.finger, TouchPhase::Cancelled, each.position});
  waiting.insert(waiting.end(), ends.begin(), ends.end());
}
void FeedWheel(Vec2 position, double turns) {
  waitingWheel = {FromBelow(position), waitingWheel.turns + turns};
}
void FeedKey(std::string_view key) { waitingKeys.emplace_back(key); }
void FeedText(std::string_view typed) { waitingText += typed; }

void BeginFrame() {
  aimBegins = false;
  std::erase_if(touches, IsOver);
  for (Touch& each : touches) {
    each.phase = TouchPhase::Stationary;
    each.movement = {};
  }
  std::vector<int> held;  // fingers whose next doing has to wait
  std::deque<Fed> later;
  for (const Fed& fed : waiting) {
    const bool waits = std::ranges::find(held, fed.finger) != held.end() || !Take(fed);
    if (!waits) continue;
    held.push_back(fed.finger);
    later.push_back(fed);
  }
  waiting = std::move(later);
  if (Pointer()) lastPlace = Pointer()->position;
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
  lastPlace = {};
  multitouch = true;
}

}  // namespace quill::Input
