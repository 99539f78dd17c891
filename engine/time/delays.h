// Delayed calls. Disabling or destroying the host component cancels them.
#pragma once

#include <functional>

#include "engine/object/component.h"

namespace quill::Delays {

RoutineHandle Invoke(Component& host, double seconds, std::function<void()> action,
                     bool ignoreTimeScale = false);
// Runs `action` at the end of this frame, just before the next one. Waits while game time is stopped.
RoutineHandle InvokeNextFrame(Component& host, std::function<void()> action);
RoutineHandle InvokeAfterFrames(Component& host, int frames, std::function<void()> action);
// Runs `action` after the next scene change, checked once a second. The host must survive the change
// (World::KeepAcrossScenes).
RoutineHandle InvokeNextScene(Component& host, std::function<void()> action);

}  // namespace quill::Delays
