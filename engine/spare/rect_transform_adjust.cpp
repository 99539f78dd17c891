#include "engine/spare/rect_transform_adjust.h"

#include "engine/object/fields.h"
#include "engine/render/screen.h"

namespace quill {

COMPONENT(RectTransformAdjust);

void RectTransformAdjust::Describe(Type<RectTransformAdjust>& type) {
  type.AddFields<&RectTransformAdjust::scaleCorr>();
}

void RectTransformAdjust::OnStart() {
  Object().SetLocalScale(Object().LocalScale() * (scaleCorr / Screen::Aspect()));
}

}  // namespace quill
