#include "engine/spare/fill_amount_setter.h"

#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"

namespace quill {

COMPONENT(FillAmountSetter);

void FillAmountSetter::Describe(Type<FillAmountSetter>& type) {
  type.AddFields<&FillAmountSetter::fillAmount>();
}

void FillAmountSetter::OnFrame() {
  const auto amount = static_cast<float>(fillAmount);
  if (SpriteRenderer* picture = Get<SpriteRenderer>())
    picture->material.amount = amount;
  else if (Image* image = Get<Image>())
    image->material.amount = amount;
}

}  // namespace quill
