#include "game/screens/map/mage_on_map.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/speech.h"

namespace quill {

COMPONENT(MageOnMap);

void MageOnMap::Describe(Type<MageOnMap>& type) { type.AddChildReferences<&MageOnMap::speech>(); }

void MageOnMap::OnStart() {
  if (!PlayerProgress::PrincessSaved) Start(&MageOnMap::CallForHelp);
}

Routine MageOnMap::CallForHelp() {
  constexpr double before = 1, after = 2;
  for (;;) {
    co_await Seconds(before);
    const bool saysHelp = Random::cosmetic.Value() < 0.5;
    speech->Say(saysHelp ? "00000089" : "00000090", saysHelp ? "Heeeelp!!" : "Save Me");
    co_await Seconds(Speech::time + after);
  }
}

}  // namespace quill
