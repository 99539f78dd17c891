#include "game/screens/offers/store_question.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(StoreQuestion);

void StoreQuestion::Describe(Type<StoreQuestion>& type) {
  type.AddFields<&StoreQuestion::yesBtn, &StoreQuestion::noBtn>();
}

void StoreQuestion::AskToConfirmPurchase(std::function<void(bool yes)> answered) {
  SceneObject* panel = Assets::Instantiate("StoreQuestion"_template);
  if (!panel) return answered(false);
  panel->Get<StoreQuestion>()->answered = std::move(answered);
}

void StoreQuestion::OnStart() {
  yesBtn->clicked.Add(this, [this] { Answer(true); });
  noBtn->clicked.Add(this, [this] { Answer(false); });
}

void StoreQuestion::Answer(bool yes) {
  Object().Destroy();
  UIManager::DisableUI();  // a second tap must not press anything behind the question
  if (answered) std::exchange(answered, nullptr)(yes);
}

}  // namespace quill
