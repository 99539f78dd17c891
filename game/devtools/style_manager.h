// How things look on a level's plan. Its table is the template "PlanStyles".
#pragma once

#include <string>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/devtools/node.h"

namespace quill {

class StyleManager final : public Component {
 public:
  static void Describe(Type<StyleManager>& type);

  // By its tag. What the table doesn't know has the first letter of its name.
  NodeStyle StyleOf(const std::string& title) const;

 private:
  struct ButtonStyle {
    static void Describe(Type<ButtonStyle>& type);
    std::string Title, Icon;
    Color color;
  };
  std::vector<ButtonStyle> buttonStyles;
};

}  // namespace quill
