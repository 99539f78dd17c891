// Runs something later. The host's end, and its being switched off, cancel it.
#pragma once

#include <functional>

#include "engine/object/component.h"

namespace quill::Delays {

RoutineHandle Invoke(Component& host, double seconds, std::function<void()> action,
                     bool ignoreTimeScale = false);
// At the end of this frame; while time stands still, at the end of the first one after that.
RoutineHandle InvokeNextFrame(Component& host, std::function<void()> action);
RoutineHandle InvokeAfterFrames(Component& host, int frames, std::function<void()> action);
// Once another scene is open, which is looked after every second. The host must survive the change.
RoutineHandle InvokeNextScene(Component& host, std::function<void()> action);

}  // namespace quill::Delays
