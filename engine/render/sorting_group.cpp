#include "engine/render/sorting_group.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(SortingGroup);

void SortingGroup::Describe(Type<SortingGroup>& type) { type.AddFields<&SortingGroup::order>(); }

}  // namespace quill
