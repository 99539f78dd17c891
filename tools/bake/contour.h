// Ink is for what can be hit. What only stands about is drawn like everything else, and baked without it: its
// contour becomes a darker tone of whatever it surrounds.
#pragma once

#include "tools/bake/sheet.h"

namespace quill::bake {

// Signs keep the lines within, which is what they have to say.
void SoftenContour(Picture& picture, bool isSign);

}  // namespace quill::bake
