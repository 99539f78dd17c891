#include "engine/data/ranged_values.h"

#include "engine/object/fields.h"

namespace quill {

void RangedFloat::Describe(Type<RangedFloat>& type) {
  type.AddFields<&RangedFloat::minValue, &RangedFloat::maxValue>();
}

void RangedInt::Describe(Type<RangedInt>& type) {
  type.AddFields<&RangedInt::minValue, &RangedInt::maxValue>();
}

}  // namespace quill
