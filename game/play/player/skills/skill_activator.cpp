#include "game/play/player/skills/skill_activator.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/object/world.h"
#include "game/base/cheats.h"
#include "game/base/tags.h"
#include "game/play/hits/alert.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/skills/skill_aim.h"
#include "game/play/player/trajectory_display.h"
#include "game/play/structures/explodable.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(SkillActivator);

namespace {

constexpr Vec2 overHim{0, 3};

// In a trial, the enemies wake up as well, so that the shield has something to repel.
bool Protect(const PlayerController& player, const TemplateName& shield) {
  if (PlayedLevel::Current().IsTrial()) AlertEnemies();
  return Assets::Instantiate(shield, {.position = player.Object().Position() + overHim});
}

}  // namespace

std::vector<const Skill*> SkillActivator::AvailableSkills() {
  if (PlayedLevel::Current().IsTower()) return {};
  if (const Skill* tried = PlayedLevel::Current().SkillOnTrial()) return {tried};
  std::vector<const Skill*> skills;
  for (int slot = 1; slot <= 3; ++slot) skills.push_back(PlayerProgress::Instance()->EquippedSkill(slot));
  std::erase(skills, nullptr);
  return skills;
}

bool SkillActivator::HasEnoughManaFor(const Skill& skill) {
  return PlayedLevel::Current().IsTrial() || Cheats::infiniteMana ||
         PlayerProgress::Instance()->CurrentMana() >= skill.ManaCostWith(PlayerController::ActivePet());
}

bool SkillActivator::CanStrike() {
  return std::ranges::any_of(AvailableSkills(), [](const Skill* each) {
    return (!each->aim.empty() || each->skillType == SkillType::ThunderStorm) && HasEnoughManaFor(*each);
  });
}

std::vector<SceneObject*> SkillActivator::BreakableObjects() {
  std::vector<SceneObject*> things = World::FindTagged(Tags::Barrel);
  const LevelProgression* level = LevelProgression::Instance();
  if (!level) return things;
  for (const Explodable* each : level->InCurrentStage<Explodable>())
    if (each->Object().ActiveInHierarchy()) things.push_back(&each->Object());
  return things;
}

void SkillActivator::OnStart() {
  LevelEvents::shotFired.Add(this, &SkillActivator::SwitchOffAimAssist);
  LevelEvents::stagePassed.Add(this, &SkillActivator::CancelStorm);
}

SkillAim* SkillActivator::ShowPreview(const Skill& skill) const {
  SceneObject* made = Assets::Instantiate(skill.aim);
  return made ? made->Get<SkillAim>() : nullptr;
}

bool SkillActivator::ActivateSkill(const Skill& skill) {
  const PlayerController* player = PlayerDynamicHolder::LivingPlayer();
  if (!player) return false;
  switch (skill.skillType) {
    case SkillType::AimAssist:
      AimAssist();
      return true;
    case SkillType::EnergyShield:
      return Protect(*player, "EnergyShield"_template);
    case SkillType::Boost:
      return Protect(*player, "Boost"_template);
    case SkillType::ThunderStorm:
      Start(ThunderStorm());
      return true;
    default:
      return false;
  }
}

// --- Aim assist: shows the whole path for one shot

void SkillActivator::AimAssist() {
  SwitchAimAssist(true);
  Assets::Instantiate("AimAssistParticle"_template,
                      {.position = PlayerDynamicHolder::Player()->Object().Position() + overHim});
}

void SkillActivator::SwitchOffAimAssist() {
  if (!isAimAssistOn) return;
  const Pet* pet = PlayerController::ActivePet();
  if (pet && extraShotsUsed < pet->extraAimedShots)
    ++extraShotsUsed;
  else
    SwitchAimAssist(false);
}

void SkillActivator::SwitchAimAssist(bool on) {
  isAimAssistOn = on;
  const PlayerDynamicHolder& holder = *PlayerDynamicHolder::Instance();
  holder.trajectory->ShowWholePath(on);
  holder.ActivePlayer->loadout->ShowScope(on);
}

// The clouds are placed at the view's edge, so the storm waits until the camera is at rest.
Routine SkillActivator::ThunderStorm() {
  const ScopedHold strike = strikes.Acquire();
  co_await Until([] { return !CameraController::IsZoomedOut() && !CameraController::IsCameraMoving(); });
  Assets::Instantiate("Thunder"_template);
  thunderstormActivated.Raise();
}

}  // namespace quill
