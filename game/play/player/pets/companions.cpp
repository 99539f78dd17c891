#include "game/play/player/pets/companions.h"

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "game/play/level/level_events.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/shots/projectile.h"

namespace quill {

COMPONENT(Cat);
COMPONENT(Snail);
COMPONENT(FireDragon);

// --- The cat

void Cat::OnStart() {
  PetController::OnStart();
  LevelEvents::shotFired.Add(this, &Cat::AttachStarCollector);
}

void Cat::AttachStarCollector(Weapon*, Projectile* projectile) {
  if (!projectile) return;
  SceneObject& shot = projectile->Object();
  Assets::Instantiate("StarCollector"_template, {.position = shot.Position(), .parent = &shot});
  projectile->projectileDisabled.Add(this, &Cat::StopSkill);
  if (projectileCounter++ == 0) StartSkill();
}

void Cat::StopSkill() {
  if (--projectileCounter == 0) anim->SetTrigger("FinishSkill");
}

// --- The snail

void Snail::OnStart() {
  PetController::OnStart();
  if (SkillActivator* skills = SkillActivator::Instance())
    skills->thunderstormActivated.Add(this, &Snail::StartSkill);
}

void Snail::StartSkill() {
  constexpr double storm = 9;  // seconds for which the snail celebrates a storm
  PetController::StartSkill();
  Invoke(&Snail::FinishSkill, storm);
}

void Snail::FinishSkill() { anim->SetTrigger("FinishSkill"); }

// --- The fire dragon

void FireDragon::OnStart() {
  PetController::OnStart();
  if (SkillActivator* skills = SkillActivator::Instance())
    skills->meteoriteActivated.Add(this, &FireDragon::StartSkill);
}

}  // namespace quill
