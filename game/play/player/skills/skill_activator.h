// Casts the postman's skills, and knows which of them are at work.
#pragma once

#include <vector>

#include "engine/object/event.h"
#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "game/profile/catalogue/game_item.h"

namespace quill {

class SkillAim;

class SkillActivator final : public Component, public One<SkillActivator> {
 public:
  Event<> thunderstormActivated;  // for the pets
  Event<> meteoriteActivated;

  // What a finger aims with; nothing for skills that need no aim.
  SkillAim* ShowPreview(const Skill& skill) const;
  // The others start at once. False when there was nobody to help, and the mana is kept.
  bool ActivateSkill(const Skill& skill);

  static std::vector<const Skill*> Book();  // what he has with him
  static bool HasMana(const Skill& skill);
  static bool CanStrike();     // he has the mana for a skill that brings enemies down
  static inline Held strikes;  // as long as one is aimed or on its way
  // What a storm or a nuke may break in this stage: pieces of structures, and barrels.
  static std::vector<SceneObject*> Breakable();

  void OnStart() override;

 private:
  void AimAssist();
  void SwitchOffAimAssist();  // once its shots are fired
  void SwitchAimAssist(bool on);
  Routine ThunderStorm();
  void CallOffStorm() { StopRoutines(); }  // that still waits for the view

  bool isAimAssistOn = false;
  int extraShots = 0;  // that his pet has added to the first aim assist
};

}  // namespace quill
