// Templates by their kind: a kind's name is its address, and None is nothing.
#pragma once

#include "engine/assets/assets.h"
#include "game/base/pool.h"

namespace quill::AddressableUtils {

inline Template* GetObject(Pool kind) {
  return kind == Pool::None ? nullptr : Assets::Template(ToString(kind));
}

// A new object in the scene; nothing for None, and after a line in the log where the template is missing.
inline SceneObject* Create(Pool kind, const Placement& placement = {}) {
  return kind == Pool::None ? nullptr : Assets::Instantiate(ToString(kind), placement);
}

}  // namespace quill::AddressableUtils
