#include "engine/widgets/fill_amount_setter.h"

#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"

namespace quill {

COMPONENT(FillAmountSetter);

void FillAmountSetter::Describe(Type<FillAmountSetter>& type) {
  type.Field("fillAmount", &FillAmountSetter::fillAmount);
}

void FillAmountSetter::OnFrame() {
  if (SpriteRenderer* picture = Get<SpriteRenderer>())
    picture->material.amount = static_cast<float>(fillAmount);
  else if (Image* image = Get<Image>())
    image->material.amount = static_cast<float>(fillAmount);
}

}  // namespace quill
