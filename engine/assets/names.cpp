#include "engine/assets/names.h"

namespace quill {

NameListener onNameRead = nullptr;

std::vector<NameInCode>& NamesInCode() {
  static std::vector<NameInCode> names;
  return names;
}

bool ListNameInCode(const NameInCode& name) {
  NamesInCode().push_back(name);
  return true;
}

}  // namespace quill
