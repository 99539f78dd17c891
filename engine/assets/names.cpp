#include "engine/assets/names.h"

namespace quill {

NameListener onNameRead = nullptr;

}  // namespace quill
