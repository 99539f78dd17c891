// The world map: six islands, one for each season, on two pages.
#pragma once

#include "engine/object/component.h"
#include "engine/ui/label.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

// The island of a season. Clouds cover it while it is locked.
class WorldMapIsland final : public Component {
 public:
  static void Describe(Type<WorldMapIsland>& type);

  void Initialize(int index, std::function<void(int)> openMap, int availableIslandsCount);
  void Animate();

  bool IsUnlocked = false;
  bool IsInDev = false;  // its levels haven't been released yet

 private:
  void Clicked();

  Ref<Button> _button;
  std::vector<Ref<UiFrame>> _clouds, _clouds2;  // two groups, which sway differently
  Ref<UiFrame> _seasonSign;
  Ref<Label> seasonText;
  Ref<SceneObject> lockedSign, comingSoonSign;
  Ref<SceneObject> newMark;  // shown until the player has opened the island; null for the first island
  int _index = 0;
};

class WorldMapManager final : public SceneMenu {
 public:
  static void Describe(Type<WorldMapManager>& type);
  void OnStart() override;

 private:
  void OpenMap(int map);
  void SwitchWorldMapButton();
  void OnSwipeTo(int page) const;
  void ShowPage(int shown) const;

  Ref<UiFrame> islands;
  std::vector<Ref<SceneObject>> _worldMapStates;  // the pages
  std::vector<Ref<WorldMapIsland>> _islands;
  Ref<Button> backBtn, _switchWorldMapButton;
  Ref<OkPopup> lockedIslandPopup, underConstructionPopup;
};

}  // namespace quill
