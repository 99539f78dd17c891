// Finds the interface element under a finger and sends it touch events.
#pragma once

#include <string>
#include <string_view>

#include "engine/data/vec2.h"

namespace quill {

class SceneObject;
class PointerHandler;

namespace Interface {

// Returns the topmost touchable element at a point, in pixels from the screen's lower left corner, or null.
SceneObject* ElementAt(Vec2 pixels);

// The element that was pressed last, such as the text field being edited. A press elsewhere deselects it.
SceneObject* Selected();
void Select(SceneObject* element);

// Finds out where to tap to press the element with this name. Returns false and sets the reason if that is
// impossible: it doesn't exist, is off the screen, disabled or covered. For the driver and tests.
bool FindClickPoint(std::string_view objectName, Vec2& pixels, std::string& reason);

// Whether the last press was ignored because the player can't have meant it. For the driver.
bool WasLastPressIgnored();

void HandleTouches();  // once a frame, after Input::BeginFrame()
void Reset();

}  // namespace Interface

}  // namespace quill
