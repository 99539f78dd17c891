#include "game/screens/map/map_finder.h"

#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/frame.h"
#include "game/screens/map/level_map_manager.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(MapFinder);

void MapFinder::Describe(Type<MapFinder>& type) { type.AddFields<&MapFinder::arrow>(); }

void MapFinder::OnCreate() {
  Get<Button>()->clicked.Add(this, [] { LevelMapManager::Instance()->GoToPlayer(); });
  constexpr double nod = 0.3, nearer = 0.8;
  Tween::MoveLocal(*arrow, arrow->LocalPosition() * nearer, nod)
      .BackAndForth()
      .TiedTo(Object(), WhenInactive::Waits);
}

void MapFinder::Show(bool on) {
  if (Object().ActiveSelf() == on) return;
  if (on)
    UIEffects::PanelOpenTransition(Object());
  else
    Object().SetActive(false);
}

}  // namespace quill
