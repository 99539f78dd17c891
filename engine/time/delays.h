// Runs something later. The host's end, and its being switched off, cancel it.
#pragma once

#include <functional>

#include "engine/object/component.h"

namespace quill::Delays {

RoutineHandle Invoke(Component& host, double seconds, std::function<void()> action,
                     bool ignoreTimeScale = false);
RoutineHandle InvokeAfterFrames(Component& host, int frames, std::function<void()> action);

}  // namespace quill::Delays
