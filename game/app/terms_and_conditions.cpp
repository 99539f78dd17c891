#include "game/app/terms_and_conditions.h"

#include "engine/tween/tween.h"
#include "engine/ui/image.h"

namespace quill {

COMPONENT(TermsAndConditions);

void TermsAndConditions::OnStart() {
  constexpr double fadeTime = 0.17;
  Tween::Fade(*Get<Image>(), 0, fadeTime).With(Ease::Linear).Then([this] { Object().SetActive(false); });
}

}  // namespace quill
