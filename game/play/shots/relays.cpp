#include "game/play/shots/relays.h"

namespace quill {

COMPONENT(Collision2DEvent);
COMPONENT(OnDestroyCallback);
COMPONENT(OnDisableCallback);

}  // namespace quill
