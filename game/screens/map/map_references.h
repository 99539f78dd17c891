// An island's map: backdrop, land, road, scenery and the levels' buttons, all generated from its IslandPlan.
#pragma once

#include <string>
#include <vector>

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"
#include "game/screens/map/island_plan.h"

namespace quill {

class FollowPath;

class MapReferences final : public Component {
 public:
  static void Describe(Type<MapReferences>& type);

  Ref<ScrollView> scrollRect;
  Ref<UiFrame> mapContent;  // the land; positions on it are relative to its upper left corner
  Ref<FollowPath> player;
  std::vector<Ref<Button>> levelButtons;  // level 1 first

  const IslandPlan& Plan() const { return IslandPlan::Of(island); }

  Rect Seen() const;                             // the visible part of the land
  void ScrollTo(double landX, double duration);  // centers the view on this x, as far as the land allows

  void OnCreate() override;
  void OnLateFrame() override;

 private:
  Json GenerateMapObjects();  // returns the objects of the island's map in the format of templates
  void FitToScreen();

  std::string island;  // name of the file under assets/data/islands
  Ref<UiFrame> far;    // distant objects, which scroll more slowly than the land
  Vec2 screenSizeAtLastFit;
};

}  // namespace quill
