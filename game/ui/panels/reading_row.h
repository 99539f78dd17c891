// A row of elements that is mirrored in right-to-left languages.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ReadingRow final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
