// An island's map: backdrop, land, road, scenery and the buttons of its levels, all made from the island's
// text.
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
  Ref<UiFrame> mapContent;  // the land; everything on it counts from its upper left corner
  Ref<FollowPath> player;
  std::vector<Ref<Button>> levelButtons;  // level 1 first

  const IslandPlan& Plan() const { return IslandPlan::Of(island); }

  Rect Seen() const;                             // the part of the land that is in view
  void ScrollTo(double landX, double duration);  // brings it to the middle, as far as the land reaches

  void OnCreate() override;
  void OnLateFrame() override;

 private:
  Json Furnish();  // what the island's text adds to the template
  void Fit();

  std::string island;  // under assets/data/islands
  Ref<UiFrame> far;    // moves less than the land
  Vec2 fitted;
};

}  // namespace quill
