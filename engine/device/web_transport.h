// The platform-specific part of web.h: sends requests and receives the answers.
#pragma once

#include "engine/device/web.h"

namespace quill::Web {

// Calls `done` on the main thread.
void SendRequest(Request request, Done done);

}  // namespace quill::Web
