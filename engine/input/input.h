// The touches, keys and mouse wheel of the current frame. The mouse is touch 0. Events come from the window
// or, in tests, from the driver.
#pragma once

#include <string_view>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int finger = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;            // pixels from the screen's lower left corner, y up
  Vec2 movement;            // since the last frame
  Vec2 start;               // where the finger touched down
  double startedAt = 0;     // when the finger touched down, as Time::ClampedRealNow()
  Vec2 restPosition;        // where the finger last stopped moving
  double restingSince = 0;  // when the finger last stopped moving, as Time::ClampedRealNow()
  bool isInScene = false;   // no interface element was hit
  bool isAiming = false;    // at most one finger aims; see PointerDownInScene()
};

namespace Input {

// All fingers on the screen, and those lifted in this frame, in the order in which they touched down.
const std::vector<Touch>& Touches();

bool PointerDown();  // true if any finger touched down in this frame

// The aiming finger: the last one that touched down or started to move in the scene. While it is being
// dragged, no other finger can take over.
bool PointerDownInScene();  // true in the frame in which a finger starts to aim
bool PointerHeld();
bool PointerUp();        // true in the frame in which the aiming finger is lifted
Vec2 PointerPosition();  // the last known position while no finger aims
Vec2 PointerStart();     // where the aiming finger touched down

void PassToScene(int finger);  // called by the interface when a new touch hits none of its elements

// Off in menus. Then only one finger counts: the first that presses something.
void SetMultitouch(bool on);

// The mouse wheel's movement in this frame, and the mouse's position.
struct Wheel {
  Vec2 position;
  double turns = 0;  // notches, positive away from the player
};
const Wheel& GetWheel();

bool KeyDown(std::string_view key);  // true in the frame of the press: "H", "Escape", "Return"
bool BackDown();                     // the phone's back key, or Escape
std::string_view TypedText();        // typed in this frame

// --- For the window, the driver and tests. Positions are in pixels from the upper left corner, y down.
void FeedDown(int finger, Vec2 position);
void FeedMove(int finger, Vec2 position);
void FeedUp(int finger, Vec2 position);
void FeedCancel(int finger);  // as when the phone recognizes a resting palm
void CancelAllTouches();      // as when the window loses focus
void FeedWheel(Vec2 position, double turns);
void FeedKey(std::string_view key);
void FeedText(std::string_view text);
void BeginFrame();  // turns all events since the last call into this frame's touches
void Reset();

}  // namespace Input

}  // namespace quill
