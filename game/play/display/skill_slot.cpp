#include "game/play/display/skill_slot.h"

#include "engine/object/fields.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/base/cheats.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/player/skills/skill_aim.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(SkillSlot);

void SkillSlot::Describe(Type<SkillSlot>& type) {
  type.AddChildReferences<&SkillSlot::skillImage, &SkillSlot::skillCountdown, &SkillSlot::manaCostText>();
}

void SkillSlot::Setup(const Skill& newSkill, UiFrame& bookArea) {
  skill = &newSkill;
  area = bookArea;
  skillImage->sprite = Sprites::Find(newSkill.imageRef);
  ShowCost();
}

void SkillSlot::ShowCost() {
  manaCost = skill->ManaCostWith(PlayerController::ActivePet());
  manaCostText->SetText(std::to_string(manaCost));
}

void SkillSlot::AllowTouches(bool on) {
  Get<Image>()->touchable = on;
  Get<CanvasGroup>()->blocksTouches = on;
}

// --- Dragging

bool SkillSlot::OnDragBegin(const PointerEvent& drag) {
  if (!skill || dragged) return false;
  if (onCountDown) {
    ShakeSkill();
  } else if (!SkillActivator::HasEnoughManaFor(*skill)) {
    manaMissing.Raise();
  } else {
    dragged = this;
    OnDrag(drag);
  }
  return true;
}

void SkillSlot::OnDrag(const PointerEvent& drag) {
  if (dragged != this) return;
  Object().SetPosition(drag.position);
  if (area->ContainsWorld(drag.position)) return HidePreview();
  if (!preview) preview = SkillActivator::Instance()->ShowPreview(*skill);
  if (!preview) return;
  preview->AimAt(drag.position);
  Get<CanvasGroup>()->SetAlpha(0);  // hides the icon, because the finger already covers part of the target
}

void SkillSlot::OnDragEnd(const PointerEvent& drag) {
  if (dragged != this) return;
  ReturnIconToBook();
  drag.isCanceled || area->ContainsWorld(drag.position) ? HidePreview() : ActivateSkill();
}

void SkillSlot::ReturnIconToBook() {
  dragged = nullptr;
  Get<CanvasGroup>()->SetAlpha(1);
  Get<UiFrame>()->SetOffsets({}, {});
}

void SkillSlot::CancelDragging() {
  SkillSlot* slot = dragged.Get();
  if (!slot) return;
  slot->ReturnIconToBook();
  slot->HidePreview();
}

void SkillSlot::HidePreview() {
  if (preview) preview->Object().Destroy();
  preview = nullptr;
  Get<CanvasGroup>()->SetAlpha(1);
}

// --- Casting

void SkillSlot::ActivateSkill() {
  if (SkillAim* aim = std::exchange(preview, nullptr).Get())
    aim->LaunchShots();
  else if (!SkillActivator::Instance()->ActivateSkill(*skill))
    return;  // the skill didn't start, so it costs nothing
  PlayerProgress& progress = *PlayerProgress::Instance();
  if (!PlayedLevel::Current().IsTrial() && !Cheats::infiniteMana)
    progress.SetCurrentMana(progress.CurrentMana() - manaCost);
  if (skill->effectDuration > 0) StartCooldown();
  cast.Raise();
}

void SkillSlot::StartCooldown() {
  onCountDown = true;
  skillCountdown->Object().SetActive(true);
  cooldownTween = Tween::Value(&Object(), 1, 0, skill->effectDuration,
                               [this](double share) { skillCountdown->fill = share; });
  cooldownTween.With(Ease::Linear).Then([this] { ResetCooldown(); });
}

void SkillSlot::ResetCooldown() {
  cooldownTween.Kill();
  skillCountdown->Object().SetActive(false);
  onCountDown = false;
}

void SkillSlot::ShakeSkill() {
  SceneObject& picture = skillImage->Object();
  Tween::KillAll(picture);
  Tween::Punch(picture, {0.25, 0.25}, 0.4, 6);
}

}  // namespace quill
