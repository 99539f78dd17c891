#include "engine/render/sorting_group.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(SortingGroup);

void SortingGroup::Describe(Type<SortingGroup>& type) { type.Field("order", &SortingGroup::order); }

}  // namespace quill
