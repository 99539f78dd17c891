// The display over a running level: its number, stars, health, and the buttons to continue. It doesn't
// control the level; see `LevelCourse`.
#pragma once

#include <vector>

#include "engine/object/event.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class CanvasGroup;

class LevelUI final : public SceneMenu, public Singleton<LevelUI> {
 public:
  static void Describe(Type<LevelUI>& type);

  Event<bool> displayToggled;  // false: a menu hides the display; true: the display is back

  // Called by panels that cover the level, such as the pause menu. Nothing happens if there is no display.
  static void HideLevelUI() { SetLevelUIShown(false); }
  static void ShowLevelUI() { SetLevelUIShown(true); }
  void DeactivateButtons();  // call when the player leaves the level
  bool IsMenuShown() const override;

  void OnStart() override;
  void OnFrame() override;

 private:
  void OnMenuSwitched(bool shown) override;
  void Init();
  void Listen();
  void SetUpCounters();
  void ShowHealth();
  void UpdateCollectibleCounter();
  void PulseCollectibleCounter(double scale);
  void FlyToCounter(Vec2 position);  // sends sparks from a collected star or key to the counter
  void ShowNextButton(bool isEndLevel);
  void FinishLevelUnlessPaused();
  void RemindToTap(const Ref<Button>& button, const Ref<SceneObject>& hand);
  static void SetLevelUIShown(bool on);
  Routine RemoveLoadingScreen();

  Ref<Button> nextStageBtn, endLevelBtn;
  Ref<quill::CanvasGroup> display;  // everything that panels hide
  Ref<Label> levelText, collectibleCounter, healthValue;
  Ref<Image> collectible;  // icon of a star or key
  Ref<SceneObject> mana;   // mana counter, next to the icon
  Ref<SceneObject> nextStageIcon, endLevelIcon;
  Ref<SceneObject> nextStageBtnHand, endLevelBtnHand;

  int shownHealth = 0;
  double showNextBtnHandTimer = 0;
};

}  // namespace quill
