// What the installed game tells about itself.
#pragma once

#include <string>

namespace quill::AboutUsController {

std::string GetVersionCode();

}  // namespace quill::AboutUsController
