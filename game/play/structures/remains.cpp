#include "game/play/structures/remains.h"

namespace quill {

COMPONENT(Remains);

bool IsPartOfLevel(const SceneObject& thing) { return thing.Parent() || thing.Get<Remains>(); }

}  // namespace quill
