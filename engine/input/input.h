// What the fingers do in this frame. The mouse is touch 0. The window and the driver feed it.
#pragma once

#include <string_view>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int finger = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;           // pixels from the screen's lower left corner, y up
  Vec2 movement;           // since the last frame
  Vec2 start;              // where it came down,
  double cameAt = 0;       // and when, as Time::SeenNow counts
  Vec2 rest;               // where it last came to rest,
  double restsSince = 0;   // and when
  bool isInScene = false;  // no element of the interface caught it
  bool aims = false;
};

namespace Input {

// All fingers that touch the screen or have left it in this frame, in the order in which they came.
const std::vector<Touch>& Touches();

bool PointerDown();  // any finger came in this frame

// The finger that aims: the last to come down in the scene or to set off there, unless another one pulls.
bool PointerDownInScene();  // in this frame
bool PointerHeld();
bool PointerUp();        // left in this frame
Vec2 PointerPosition();  // its last place while nothing touches
Vec2 PointerStart();     // where it came down

void LeaveToScene(int finger);  // the interface finds out in the frame in which it comes

// Switched off, as in menus, only one finger counts: the first that presses something.
void SetMultitouch(bool on);

// The mouse's wheel in this frame, and where the mouse was.
struct Wheel {
  Vec2 position;
  double turns = 0;  // away from the player
};
const Wheel& GetWheel();

bool KeyDown(std::string_view key);  // pressed in this frame: "H", "Escape", "Return"
std::string_view TypedText();        // in this frame

// --- For the window, the driver and tests. Pixels from the upper left corner, as screens count them.
void FeedDown(int finger, Vec2 position);
void FeedMove(int finger, Vec2 position);
void FeedUp(int finger, Vec2 position);
void FeedCancel();  // the window lost the fingers
void FeedWheel(Vec2 position, double turns);
void FeedKey(std::string_view key);
void FeedText(std::string_view text);
void BeginFrame();  // what was fed until now becomes this frame's touches
void Reset();

}  // namespace Input

}  // namespace quill
