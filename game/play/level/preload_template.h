// Preloads assets that neither the level nor its templates mention. Call this while the level loads;
// otherwise the frame that first shows them stutters.
#pragma once

#include "engine/assets/names.h"

namespace quill {

// Loads the template, its sprites, and the pixels that give its soft bodies their shape. False if there is no
// such template.
bool PreloadTemplate(const TemplateName& name);

}  // namespace quill
