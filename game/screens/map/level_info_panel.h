// The window before a level: what it pays, the best result so far, and the postman as he will go.
#pragma once

#include <vector>

#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/ui/controls.h"
#include "game/profile/progress/played.h"

namespace quill {

class LevelInfoPanel final : public Component, public One<LevelInfoPanel> {
 public:
  static void Describe(Type<LevelInfoPanel>& type);

  // Those that he hasn't earned are empty.
  static void SetupCollectibles(const std::vector<Ref<Image>>& images, int earned);

  void ShowLevelInfo(const Played& level);
  const Played& Shown() const { return shown; }
  bool IsPanelOpen() const { return isPanelOpen; }

  void OnCreate() override;

 private:
  void SetupPanel();
  Routine Open();
  Vec2 AboveTheScreen() const;
  void SlideIn();
  void ShowRewards();
  void ClosePanel();
  void StartLevel();

  Played shown;
  Hold menu, veil;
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
