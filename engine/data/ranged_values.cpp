#include "engine/data/ranged_values.h"

#include "engine/object/fields.h"

namespace quill {

void RangedFloat::Describe(Type<RangedFloat>& type) {
  type.Field("minValue", &RangedFloat::minValue);
  type.Field("maxValue", &RangedFloat::maxValue);
}

void RangedInt::Describe(Type<RangedInt>& type) {
  type.Field("minValue", &RangedInt::minValue);
  type.Field("maxValue", &RangedInt::maxValue);
}

}  // namespace quill
