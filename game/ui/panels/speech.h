// A bubble in which somebody says something for two seconds. Its text is the label below it.
#pragma once

#include <string_view>

#include "engine/object/component.h"

namespace quill {

class Speech final : public Component {
 public:
  static constexpr double time = 2;
  void Say(std::string_view textId, std::string_view defaultText, std::string_view param = {});
  bool IsHeard() const { return IsInvoking(&Speech::End); }

 private:
  void End();
};

}  // namespace quill
