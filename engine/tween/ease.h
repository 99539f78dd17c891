// How a movement gathers and loses speed.
#pragma once

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
           InOutCubic, InExpo, OutExpo, InOutExpo, InBack, OutBack, InOutBack, InElastic, OutElastic,
           InOutElastic, InBounce, OutBounce, InOutBounce)

// The way covered after the share u of the time; exactly 0 at 0 and 1 at 1.
double Eased(Ease ease, double u);

}  // namespace quill
