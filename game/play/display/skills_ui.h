// The skill book and the mana. A tap opens the book; what is drawn out of it is cast.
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

  void CheatGetSkill(const Skill& skill);  // onto the first page

  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  void FillBook();
  void AddPage(SkillSlot& page, const Skill& skill);
  void TapBook();
  void OpenCloseSkillsBook();
  void LockBook();
  void UnlockBook();
  void EnableDrag();
  void SayThatItIsEmpty();
  void CloseSpeechBox();
  void UpdateMana();
  void ShakeMana();
  void Learnt();

  Ref<Animator> skillBookAnim;
  Ref<Button> skillsBookBtn;
  Ref<SceneObject> noSkillsSpeechBox, manabar;
  Ref<Label> manaQuantity;
  Ref<UiFrame> deactivateArea;  // over which a skill is given back
  Ref<SkillSlot> skill_1, skill_2, skill_3;
  Ref<SceneObject> tutorialHandOnBook, tutorialHandUseSkill;
  Ref<Image> dummySkillImage;  // in the hand that shows how
  std::vector<Ref<SkillSlot>> inBook;
  bool isOpened = false;
  bool isLearning = false;  // a hand shows how
  double resting = 0;       // until then no tap opens or closes it; game time
};

}  // namespace quill
