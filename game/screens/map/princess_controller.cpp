#include "game/screens/map/princess_controller.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/map/princess_tower_popup.h"
#include "game/ui/panels/speech.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(PrincessController);

void PrincessController::Describe(Type<PrincessController>& type) {
  type.AddChildReferences<&PrincessController::speech>();
}

void PrincessController::OnStart() { callForHeroRoutine = Start(&PrincessController::WhereIsHero); }

Routine PrincessController::WhereIsHero() {
  for (;;) {
    co_await Seconds(Random::cosmetic.Range(7.0, 10.0));
    speech->Say("WHREHERO", "Where is my hero?");
  }
}

Routine PrincessController::GetSaved() {
  callForHeroRoutine.Stop();
  GetInChildren<Animator>()->SetTrigger("isSaved");
  UIManager::DisableUI(Speech::time + 0.1);
  speech->Say("00MYHERO", "You are my hero");
  co_await Seconds(Speech::time);
  // Saved only now: if the phone ended the game during the speech, the player would never see the popup.
  PlayerProgress::PrincessSaved = true;
  PrincessTowerPopup::Instance()->Open(PrincessTowerPopup::Variant::Saved);
}

}  // namespace quill
