#include "game/projectiles/relays.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(Collision2DEvent);
COMPONENT(OnDestroyCallback);
COMPONENT(OnDisableCallback);

}  // namespace quill
