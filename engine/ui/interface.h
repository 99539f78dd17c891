// Finds what lies under a finger and tells it what the finger does.
#pragma once

#include <string>
#include <string_view>

#include "engine/data/vec2.h"

namespace quill {

class SceneObject;
class PointerHandler;

namespace Interface {

// The topmost element that catches touches at a point of the screen, in pixels from the lower left corner.
SceneObject* ElementAt(Vec2 pixels);

// What was pressed last; a press elsewhere ends it.
SceneObject* Selected();
void Select(SceneObject* element);

// Where a finger would have to tap to press the element of this name. Fails with a reason: no such element,
// out of sight, switched off, or covered by another one.
bool FindClickPoint(std::string_view objectName, Vec2& pixels, std::string& reason);

void HandleTouches();  // once a frame, after Input::BeginFrame
void Reset();

}  // namespace Interface

}  // namespace quill
