// The window before a level: what it pays, the best result so far, and the postman as he will go.
#pragma once

#include <vector>

#include "engine/object/hold.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"

namespace quill {

class LevelInfoPanel final : public Singleton<LevelInfoPanel> {
 public:
  static void Describe(Type<LevelInfoPanel>& type);

  // Shows a success of 0 to 1 as up to three stars.
  static void SetupCollectibles(const std::vector<Ref<Image>>& images, float success);

  void ShowLevelInfo();  // for LevelInfo::Level
  bool IsPanelOpen() const { return isPanelOpen; }

  void OnCreate() override;

 private:
  void SetupPanel();
  Routine Open();
  void SlideIn();
  void ShowRewards();
  void ClosePanel();
  void StartLevel();

  Hold menu;
  Ref<Label> levelTitle;
  Ref<Image> window;  // onto the season's land
  std::vector<Ref<Image>> stars;
  std::vector<Ref<SceneObject>> starRewards;
  std::vector<Ref<Label>> starRewardsAmounts;
  Ref<Slider> progressBar;
  Ref<Button> playBtn, closeBtn;
  Ref<Image> greyOverlay;
  Ref<SceneObject> panel;
  Ref<SceneObject> handOnPlayBtn;

  Vec2 panelPsn;  // at rest
  float semitransp = 0;
  bool isPanelOpen = false;  // or opening
};

}  // namespace quill
