// The window that opens before a level: its rewards, the best result so far, and the postman with his
// equipment.
#pragma once

#include <vector>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/controls.h"
#include "game/profile/progress/played_level.h"

namespace quill {

class LevelInfoPanel final : public Component, public Singleton<LevelInfoPanel> {
 public:
  static void Describe(Type<LevelInfoPanel>& type);

  // Fills the first `earned` stars or keys, and shows the others as empty.
  static void SetupCollectibles(const std::vector<Ref<Image>>& images, int earned);

  void ShowLevelInfo(const PlayedLevel& level);
  const PlayedLevel& Shown() const { return shown; }
  bool IsPanelOpen() const { return isPanelOpen; }

  void OnCreate() override;

 private:
  void SetupPanel();
  Routine Open();
  Vec2 PositionAboveScreen() const;
  void SlideIn();
  void ShowRewards();
  void ClosePanel();
  void StartLevel();

  PlayedLevel shown;
  ScopedHold menu, inputBlock;
  Ref<Label> levelTitle;
  Ref<Image> window;  // a picture of the season's landscape
  std::vector<Ref<Image>> stars;
  std::vector<Ref<SceneObject>> starRewards;
  std::vector<Ref<Label>> starRewardsAmounts;
  Ref<Slider> progressBar;
  Ref<Button> playBtn, closeBtn;
  Ref<Image> greyOverlay;
  Ref<SceneObject> panel;
  Ref<SceneObject> handOnPlayBtn;

  Vec2 panelPsn;             // the panel's position while open
  float semitransp = 0;      // opacity of greyOverlay while the panel is open
  bool isPanelOpen = false;  // also true while the panel is still opening
};

}  // namespace quill
