// What is shown over a running level: its number, stars, health, and the way on. It decides nothing about the
// level's course.
#pragma once

#include <vector>

#include "engine/object/event.h"
#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class CanvasGroup;

class LevelUI final : public SceneMenu, public One<LevelUI> {
 public:
  static void Describe(Type<LevelUI>& type);

  Event<bool> menuSwitched;  // hidden or shown again, behind a menu

  // While the pause menu or the level's result is open; nothing where there is no display.
  static void HideLevelUI() { ShowDisplay(false); }
  static void ShowLevelUI() { ShowDisplay(true); }
  void DeactivateButtons();  // the level is being left
  bool IsMenuShown() const override;

  void OnStart() override;
  void OnFrame() override;

 private:
  void OnMenuSwitched(bool shown) override;
  void Init();
  void Listen();
  void SetUpPlate();
  void ShowHealth();
  void ShowCollected();
  void PopCounter(double scale);
  void FlyToCounter(Vec2 place);  // sparks, from where a star or key was taken
  void ShowNextButton(bool isEndLevel);
  void EndLevel();
  void WaitForTap(const Ref<Button>& button, const Ref<SceneObject>& hand);
  static void ShowDisplay(bool on);
  Routine Uncover();

  Ref<Button> nextStageBtn, endLevelBtn;
  Ref<quill::CanvasGroup> display;  // all that gives way to panels
  Ref<Label> levelText, collectibleCounter, healthValue;
  Ref<Image> collectible;  // beside their number
  Ref<SceneObject> mana;   // stands beside that
  Ref<SceneObject> nextStageIcon, endLevelIcon;
  Ref<SceneObject> nextStageBtnHand, endLevelBtnHand;

  int shownHealth = 0;
  double showNextBtnHandTimer = 0;
};

}  // namespace quill
