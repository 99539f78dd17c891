// What a burnt piece trails behind it.
#pragma once

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(ScorchType, Fire, Smoke, Random, RandomOrNothing)

}  // namespace quill
