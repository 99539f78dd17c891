// A speech bubble that shows a text for two seconds. The text goes into the first label among its children.
#pragma once

#include <string_view>

#include "engine/object/component.h"

namespace quill {

class Speech final : public Component {
 public:
  static constexpr double time = 2;
  void Say(std::string_view textId, std::string_view defaultText, std::string_view param = {});
  bool IsSpeaking() const { return IsInvokePending(&Speech::End); }

 private:
  void End();
};

}  // namespace quill
