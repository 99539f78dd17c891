#include "game/play/enemies/armour.h"

namespace quill {

COMPONENT(Armour);

}  // namespace quill
