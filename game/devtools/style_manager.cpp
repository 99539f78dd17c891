#include "game/devtools/style_manager.h"

#include <algorithm>

#include "engine/object/fields.h"

namespace quill {

COMPONENT(StyleManager);

void StyleManager::ButtonStyle::Describe(Type<ButtonStyle>& type) {
  type.AddFields<&ButtonStyle::Title, &ButtonStyle::Icon, &ButtonStyle::color>();
}

void StyleManager::Describe(Type<StyleManager>& type) { type.AddFields<&StyleManager::buttonStyles>(); }

NodeStyle StyleManager::StyleOf(const std::string& title) const {
  const auto found = std::ranges::find(buttonStyles, title, &ButtonStyle::Title);
  return found == buttonStyles.end() ? NodeStyle{title.front(), {}}
                                     : NodeStyle{found->Icon.front(), found->color};
}

}  // namespace quill
