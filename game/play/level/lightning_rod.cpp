#include "game/play/level/lightning_rod.h"

namespace quill {

COMPONENT(LightningRod);

}  // namespace quill
