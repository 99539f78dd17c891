#include "engine/render/sorting_group.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(SortingGroup);

void SortingGroup::Describe(Type<SortingGroup>& type) { type.Fields<&SortingGroup::order>(); }

}  // namespace quill
