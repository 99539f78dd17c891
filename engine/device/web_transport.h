// How requests leave the device and answers come back: each platform has its own way.
#pragma once

#include "engine/device/web.h"

namespace quill::Web {

// The answer comes on the main thread.
void Ask(Request request, Done done);

}  // namespace quill::Web
