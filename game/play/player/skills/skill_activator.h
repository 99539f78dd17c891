// Activates the postman's skills and keeps track of active ones.
#pragma once

#include <vector>

#include "engine/object/event.h"
#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "game/profile/catalogue/game_item.h"

namespace quill {

class SkillAim;

class SkillActivator final : public Component, public Singleton<SkillActivator> {
 public:
  // Some pets react to these events.
  Event<> thunderstormActivated;
  Event<> meteoriteActivated;

  // Creates the object for aiming the skill. Returns null for skills that need no aiming.
  SkillAim* ShowPreview(const Skill& skill) const;
  // Starts a skill that needs no aiming. Returns false, and costs no mana, if the postman is dead.
  bool ActivateSkill(const Skill& skill);

  static std::vector<const Skill*> AvailableSkills();
  static bool HasEnoughManaFor(const Skill& skill);
  static bool CanStrike();               // true if there is enough mana for a skill that can kill enemies
  static inline RefCountedFlag strikes;  // held while a skill that can kill enemies is aimed or under way
  // Everything in the current stage that thunderstorm and nuke can break: pieces of structures, and barrels.
  static std::vector<SceneObject*> BreakableObjects();

  void OnStart() override;

 private:
  void AimAssist();
  void SwitchOffAimAssist();  // called after each shot; does nothing if the pet grants another aimed shot
  void SwitchAimAssist(bool on);
  Routine ThunderStorm();
  void CancelStorm() { StopRoutines(); }  // cancels a storm that still waits for the camera

  bool isAimAssistOn = false;
  int extraShotsUsed = 0;  // shots of Pet::extraAimedShots used so far in this level
};

}  // namespace quill
