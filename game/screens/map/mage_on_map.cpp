#include "game/screens/map/mage_on_map.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(MageOnMap);

void MageOnMap::Describe(Type<MageOnMap>& type) { type.Fields<&MageOnMap::speechBox, &MageOnMap::text>(); }

void MageOnMap::OnStart() {
  if (!PlayerProgress::PrincessSaved) Start(&MageOnMap::SpeechBox);
}

Routine MageOnMap::SpeechBox() {
  constexpr double before = 1, speech = 2, after = 2;
  for (;;) {
    co_await Seconds(before);
    const bool saysHelp = Random::looks.Value() < 0.5;
    UIEffects::PanelOpenTransition(*speechBox);
    Localizations::GetTranslation(saysHelp ? "00000089" : "00000090", saysHelp ? "Heeeelp!!" : "Save Me",
                                  text.Get(), false, true);
    co_await Seconds(speech);
    UIEffects::PanelCloseTransition(*speechBox);
    co_await Seconds(after);
  }
}

}  // namespace quill
