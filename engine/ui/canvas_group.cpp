#include "engine/ui/canvas_group.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(CanvasGroup);

void CanvasGroup::Describe(Type<CanvasGroup>& type) {
  type.AddFields<&CanvasGroup::alpha, &CanvasGroup::interactable, &CanvasGroup::blocksTouches,
                 &CanvasGroup::ignoresParents>();
}

}  // namespace quill
