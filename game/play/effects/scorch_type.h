// Trail of a burnt fragment.
#pragma once

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(ScorchType, Fire, Smoke, Random, RandomOrNothing)

}  // namespace quill
