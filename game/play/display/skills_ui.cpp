#include "game/play/display/skills_ui.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/base/coroutines_manager.h"
#include "game/play/course/aim_guide.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/level/postman.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(SkillsUI);

namespace {

constexpr double openTime = 0.4, speechTime = 2;
constexpr double tapPause = 0.3;

}  // namespace

void SkillsUI::Describe(Type<SkillsUI>& type) {
  using Ui = SkillsUI;
  type.AddChildReferences<&Ui::skillBookAnim, &Ui::skillsBookBtn, &Ui::noSkillsSpeechBox, &Ui::manabar,
                          &Ui::manaQuantity, &Ui::deactivateArea, &Ui::skill_1, &Ui::skill_2, &Ui::skill_3,
                          &Ui::tutorialHandOnBook, &Ui::tutorialHandUseSkill, &Ui::dummySkillImage>();
}

void SkillsUI::OnStart() { LevelProgression::OnceInitialized(*this, &SkillsUI::Init); }

void SkillsUI::Init() {
  PlayerProgress& progress = *PlayerProgress::Instance();
  FillBook();
  const bool isNeeded = !slotsInBook.empty() || PlayerProgress::IsMageRescued();
  if (PlayedLevel::Current().IsTower() || !isNeeded) return Object().SetActive(false);
  skillsBookBtn->clicked.Add(this, &SkillsUI::OnBookTapped);
  progress.manaChanged.Add(this, &SkillsUI::UpdateMana);
  progress.itemsChanged.Add(this, [this] {
    for (const Ref<SkillSlot>& each : slotsInBook) each->ShowCost();
  });
  LevelEvents::stageCleared.Add(this, &SkillsUI::LockBook);
  LevelEvents::inPosition.Add(this, &SkillsUI::UnlockBook);
  UpdateMana();
  const PlayedLevel& played = PlayedLevel::Current();
  isLearning =
      played.SkillOnTrial() || (!played.IsTrial() && !slotsInBook.empty() && !PlayerProgress::HintUseSkill);
  // While the level teaches a weapon, the book stays hidden until the first shot.
  Object().SetActive(!AimGuide::IsTeaching());
  LevelEvents::shotFired.Add(this, [this](Weapon*, Projectile*) { Object().SetActive(true); });
}

void SkillsUI::FillBook() {
  const std::array pages{skill_1, skill_2, skill_3};
  for (const Ref<SkillSlot>& page : pages) page->Object().SetActive(false);
  const std::vector<const Skill*> skills = SkillActivator::AvailableSkills();
  for (std::size_t i = 0; i < std::min(pages.size(), skills.size()); ++i) SetUpSlot(*pages[i], *skills[i]);
  if (!skills.empty()) dummySkillImage->sprite = Sprites::Find(skills[0]->imageRef);
}

void SkillsUI::SetUpSlot(SkillSlot& page, const Skill& skill) {
  page.Object().SetActive(true);
  page.Setup(skill, *deactivateArea);
  page.manaMissing.Add(this, &SkillsUI::ShakeMana);
  page.cast.Add(this, &SkillsUI::FinishTutorial);
  LevelEvents::stagePassed.Add(&page, &SkillSlot::ResetCooldown);
  slotsInBook.push_back(page);
}

void SkillsUI::CheatGetSkill(const Skill& skill) {
  if (slotsInBook.empty())
    SetUpSlot(*skill_1, skill);
  else
    skill_1->Setup(skill, *deactivateArea);
}

// --- The book

// Ignores a tap right after another, because a double tap or a second finger would close the book again.
void SkillsUI::OnBookTapped() {
  CoroutinesManager::ReactivateButton(*skillsBookBtn, tapPause, false);
  OpenCloseSkillsBook();
}

void SkillsUI::OpenCloseSkillsBook() {
  if (slotsInBook.empty()) return SayBookIsEmpty();
  isOpened = !isOpened;
  const std::string pages = std::to_string(slotsInBook.size());
  skillBookAnim->SetTrigger((isOpened ? "open" : "close") + pages);
  SoundManager::PlayOnce(isOpened ? "Skill_Book_Open"_sound : "Skill_Book_Closed"_sound);
  CancelInvoke(&SkillsUI::EnableDrag);
  if (isOpened)
    Invoke(&SkillsUI::EnableDrag, openTime);
  else
    for (const Ref<SkillSlot>& each : slotsInBook) each->AllowTouches(false);
}

// Closes the book until the postman is ready on the next stage. Skills have no targets until then, and the
// pages would cover the button to continue.
void SkillsUI::LockBook() {
  SkillSlot::CancelDragging();
  if (isOpened) OpenCloseSkillsBook();
  skillsBookBtn->SetInteractable(false);
}

void SkillsUI::UnlockBook() {
  // The last enemy may have died before the postman was revived.
  if (LevelProgression::Instance()->stageEnded) return;
  skillsBookBtn->SetInteractable(true);
}

void SkillsUI::EnableDrag() {
  for (const Ref<SkillSlot>& each : slotsInBook) each->AllowTouches(true);
}

void SkillsUI::FinishTutorial() {
  isLearning = false;
  if (!PlayedLevel::Current().IsTrial()) {
    PlayerProgress::HintOpenSkillsBook = true;
    PlayerProgress::HintUseSkill = true;
  }
  if (isOpened) OpenCloseSkillsBook();
}

void SkillsUI::SayBookIsEmpty() {
  if (noSkillsSpeechBox->ActiveSelf()) return;
  UIEffects::PanelOpenTransition(*noSkillsSpeechBox);
  Invoke(&SkillsUI::CloseSpeechBox, speechTime);
}

void SkillsUI::CloseSpeechBox() { UIEffects::PanelCloseTransition(*noSkillsSpeechBox); }

void SkillsUI::OnFrame() {
  // Cancels the drag when the game is paused or the postman dies.
  if (SkillSlot::IsDragging() && (Time::IsStopped() || !Postman::Living())) SkillSlot::CancelDragging();
  const bool teaches = isLearning && Postman::Living();
  tutorialHandOnBook->SetActive(teaches && !isOpened && skillsBookBtn->IsInteractable());
  tutorialHandUseSkill->SetActive(teaches && isOpened && !SkillSlot::IsDragging());
}

// --- Mana

void SkillsUI::UpdateMana() {
  manaQuantity->SetText("x" + std::to_string(PlayerProgress::Instance()->CurrentMana()));
}

void SkillsUI::ShakeMana() {
  LevelEvents::manaRequested.Raise();
  Tween::KillAll(*manabar);
  Tween::Punch(*manabar, {0.3, 0.3}, 0.45, 6);
}

}  // namespace quill
