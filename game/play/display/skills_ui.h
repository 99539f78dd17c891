// The skill book and the mana counter. A tap opens the book; skills are dragged out of it.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "game/play/display/skill_slot.h"

namespace quill {

class Animator;

class SkillsUI final : public Component {
 public:
  static void Describe(Type<SkillsUI>& type);

  void CheatGetSkill(const Skill& skill);  // puts the skill on the first page

  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  void FillBook();
  void SetUpSlot(SkillSlot& page, const Skill& skill);
  void OnBookTapped();
  void OpenCloseSkillsBook();
  void LockBook();
  void UnlockBook();
  void EnableDrag();
  void SayBookIsEmpty();
  void CloseSpeechBox();
  void UpdateMana();
  void ShakeMana();
  void FinishTutorial();

  Ref<Animator> skillBookAnim;
  Ref<Button> skillsBookBtn;
  Ref<SceneObject> noSkillsSpeechBox, manabar;
  Ref<Label> manaQuantity;
  Ref<UiFrame> deactivateArea;  // dropping a skill here cancels it
  Ref<SkillSlot> skill_1, skill_2, skill_3;
  Ref<SceneObject> tutorialHandOnBook, tutorialHandUseSkill;
  Ref<Image> dummySkillImage;  // icon dragged by the hand that demonstrates skills
  std::vector<Ref<SkillSlot>> slotsInBook;
  bool isOpened = false;
  bool isLearning = false;  // a hand shows how to use skills
};

}  // namespace quill
