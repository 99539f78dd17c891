#include "game/screens/map/princess_controller.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/screens/map/princess_tower_popup.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(PrincessController);

namespace {

constexpr double speechTime = 2;

}  // namespace

void PrincessController::Describe(Type<PrincessController>& type) {
  type.Fields<&PrincessController::speechBox, &PrincessController::text>();
}

void PrincessController::OnStart() { calling = Start(&PrincessController::WhereIsHero); }

void PrincessController::Say(const char* textId, const char* defaultText) {
  UIEffects::PanelOpenTransition(*speechBox);
  Localizations::GetTranslation(textId, defaultText, text.Get(), false, true);
}

Routine PrincessController::WhereIsHero() {
  for (;;) {
    co_await Seconds(Random::looks.Range(7.0, 10.0));
    Say("WHREHERO", "Where is my hero?");
    co_await Seconds(speechTime);
    UIEffects::PanelCloseTransition(*speechBox);
  }
}

void PrincessController::GetSaved() {
  calling.Stop();
  Start(&PrincessController::Thank);
}

Routine PrincessController::Thank() {
  GetInChildren<Animator>()->SetTrigger("isSaved");
  UIManager::DisableUI(speechTime + 0.1);
  Say("00MYHERO", "You are my hero");
  co_await Seconds(speechTime);
  UIEffects::PanelCloseTransition(*speechBox);
  PrincessTowerPopup::Instance()->Open(PrincessTowerPopup::Variant::Saved);
}

}  // namespace quill
