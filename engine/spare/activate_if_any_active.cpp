#include "engine/spare/activate_if_any_active.h"

#include <algorithm>

#include "engine/object/fields.h"

namespace quill {

COMPONENT(ActivateIfAnyActive);

void ActivateIfAnyActive::Describe(Type<ActivateIfAnyActive>& type) {
  type.AddFields<&ActivateIfAnyActive::_anyOf>();
}

void ActivateIfAnyActive::OnFrame() {
  Object().SetActive(std::ranges::any_of(
      _anyOf, [](const Ref<SceneObject>& each) { return each && each->ActiveInHierarchy(); }));
}

}  // namespace quill
