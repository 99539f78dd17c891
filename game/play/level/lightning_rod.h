// Lightning that strikes an enemy ends here instead of in his middle, for as long as this is a part of him.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LightningRod final : public Component {};

}  // namespace quill
