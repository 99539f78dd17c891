#include "game/play/enemies/soldiers/wizard_controller.h"

#include "engine/anim/animator.h"

namespace quill {

COMPONENT(WizardController);

void WizardController::Describe(Type<WizardController>& type) {
  type.InheritFrom<Thrower>();
  type.AddPoses({"idleSleeping", "alertFromSleep"});
  type.AddClipMethods<&WizardController::Shoot>();
}

void WizardController::Swing() { anim->SetTrigger("shoot"); }

}  // namespace quill
