// The letters and colors that stand for objects on a level plan. They are listed in the template
// "PlanStyles".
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

  // `title` is the object's tag. A tag that isn't in the table is shown as its first letter.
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
