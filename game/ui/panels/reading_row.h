// A row that begins where the language does: in Arabic and Persian its parts change sides.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ReadingRow final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
