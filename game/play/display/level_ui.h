// What is shown over a running level: its number, the stages, stars and health, the way on, and the first
// level's lesson. It decides nothing about the level's course.
#pragma once

#include <vector>

#include "engine/object/event.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class LevelUI final : public SceneMenu, public FoundInScene<LevelUI> {
 public:
  static void Describe(Type<LevelUI>& type);

  Event<bool> menuSwitched;  // hidden or shown again, behind a menu

  // While the pause menu or the level's result is open.
  void HideLevelUI() { ShowDisplay(false); }
  void ShowLevelUI() { ShowDisplay(true); }
  void DeactivateButtons();  // the level is being left

  void OnStart() override;
  void OnFrame() override;

 private:
  void OnMenuSwitched(bool shown) override;
  void Init();
  void Listen();
  void SetUpPlate();
  void SetUpStages();
  void ShowHealth();
  void ShowCollected();
  void PopCounter(double scale);
  void FlyToCounter(Vec2 place);  // sparks, from where a star or key was taken
  void StagePassed();
  void ShowNextButton(bool isEndLevel);
  void EndLevel();
  void Offer();              // the lesson, once he stands ready
  void ShowHand(bool show);  // that shows how to pull; only before the first level is won
  void OfferHandOnSecondStage();
  void WaitForTap(const Ref<Button>& button, const Ref<SceneObject>& hand);
  void ShowDisplay(bool on);
  Routine Uncover();

  void SampleFrameRate();
  void CheckFPSAndSendEvent();

  Ref<Button> nextStageBtn, endLevelBtn;
  Ref<quill::CanvasGroup> display;  // all that gives way to panels
  Ref<Label> levelText, collectibleCounter, healthValue;
  std::vector<Ref<SceneObject>> collectibleTypes;  // stars, keys
  Ref<Image> stageBar, stageFill;
  Ref<Slider> swordSlider;
  std::vector<Ref<UiFrame>> stageNumbers;
  Ref<SceneObject> nextStageIcon, endLevelIcon;
  Ref<SceneObject> nextStageBtnHand, endLevelBtnHand;
  Ref<SceneObject> tutorialHand, tutorialSign;
  Ref<SceneObject> tapHand;  // while a shot waits for its lesson

  int shownHealth = 0;
  int currentStage = 1;  // whose end the bar shows next
  int stagesAmount = 1;
  bool hasShot = false;
  bool isUIShown = false;
  double showNextBtnHandTimer = 0;
  double showTutorialHandOnSecondStageTimer = 0;
  double deltaTime = 0;  // smoothed; of the first level
  bool fpsSent = false;
};

}  // namespace quill
