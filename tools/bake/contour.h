// Only things that can be hit keep their dark ink contour. Scenery is drawn with such a contour, too, but the
// bake replaces it with a darker tone of the color beside it.
#pragma once

#include "tools/bake/sheet.h"

namespace quill::bake {

// On signs only the outer contour is softened: the lines inside are their message.
void SoftenContour(Picture& picture, bool isSign);

}  // namespace quill::bake
