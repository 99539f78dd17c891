#include "game/play/shots/enemy/enemy_rocket.h"

namespace quill {

COMPONENT(EnemyRocket);

}  // namespace quill
