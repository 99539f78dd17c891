#include "engine/assets/names.h"

namespace quill {

NameListener onNameRead = nullptr;

std::vector<NameInCode>& NamesInCode() {
  static std::vector<NameInCode> names;
  return names;
}

}  // namespace quill
