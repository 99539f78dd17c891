// Easing functions.
#pragma once

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
           InOutCubic, InExpo, OutExpo, InOutExpo, InBack, OutBack, InOutBack, InElastic, OutElastic,
           InOutElastic, InBounce, OutBounce, InOutBounce)

// Returns the progress after the share `u` of the duration: exactly 0 at 0 and exactly 1 at 1.
double Eased(Ease ease, double u);

}  // namespace quill
