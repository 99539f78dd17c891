#include "game/screens/map/princess_tower_popup.h"

#include "engine/object/fields.h"
#include "engine/ui/image.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/map/level_map_manager.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(PrincessTowerPopup);

void PrincessTowerPopup::Describe(Type<PrincessTowerPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddFields<&PrincessTowerPopup::title, &PrincessTowerPopup::plate, &PrincessTowerPopup::goldPlate,
                 &PrincessTowerPopup::texts, &PrincessTowerPopup::unlockInfo,
                 &PrincessTowerPopup::midLineLabel, &PrincessTowerPopup::btnText>();
  type.AddChildReferences<&PrincessTowerPopup::lockedPrincess, &PrincessTowerPopup::unlockedPrincess,
                          &PrincessTowerPopup::okBtn>();
}

void PrincessTowerPopup::OnStart() { okBtn->clicked.Add(this, &PrincessTowerPopup::OnOkClicked); }

bool PrincessTowerPopup::IsTowerOpen() { return LevelSeries::islands.HighestWon() >= OpensAfter::Tower(); }
void PrincessTowerPopup::OpenBeforeVisit() { Open(IsTowerOpen() ? Variant::Open : Variant::Closed); }

void PrincessTowerPopup::Open(Variant newVariant) {
  struct Words {
    const char *titleId, *title, *buttonId, *button;
  };
  static constexpr std::array<Words, 3> words{
      {{"001TOWER", "The mysterious tower", "007TOWER", "Let's go!"},
       {"002TOWER", "The mysterious tower is closed", "008TOWER", "Got it"},
       {"003TOWER", "You saved the princess!", "00000001", "OK"}}};
  variant = newVariant;
  const auto number = static_cast<std::size_t>(variant);
  for (std::size_t i = 0; i < texts.size(); ++i) texts[i]->SetActive(i == number);
  lockedPrincess->SetActive(!PlayerProgress::PrincessSaved);
  unlockedPrincess->SetActive(PlayerProgress::PrincessSaved);
  plate->overrideSprite = variant == Variant::Saved ? goldPlate : nullptr;
  closeBtn->Object().SetActive(variant != Variant::Saved);
  OpenPopup();
  Localizations::GetTranslation(words[number].titleId, words[number].title, title.Get());
  Localizations::GetTranslation(words[number].buttonId, words[number].button, btnText.Get());
  if (variant == Variant::Closed)
    Localizations::GetTranslation("005TOWER",
                                  "To access the Mystery Tower, complete <color=yellow>level {0}</color>",
                                  unlockInfo.Get(), true, false, std::to_string(OpensAfter::Tower()));
  if (variant == Variant::Saved) ShowPrincessSavedText();
}

// Pets are announced as new, unless the remote settings had already unlocked them.
void PrincessTowerPopup::ShowPrincessSavedText() {
  if (RemoteData::PrincessSettings && RemoteData::PrincessSettings->UnlockPets)
    return Localizations::GetTranslation("006TOWER_HERO", "You are a true Hero!", midLineLabel.Get());
  Localizations::GetTranslation("006TOWER", "Pets are now available to you!", midLineLabel.Get());
  Localizations::GetTranslation("009TOWER", "Show me", btnText.Get());
}

void PrincessTowerPopup::OnOkClicked() {
  if (variant == Variant::Closed) return ClosePopup();
  LevelMapManager::OpenMap(variant == Variant::Open ? PlayedLevel::Kind::Tower : PlayedLevel::Kind::Island);
}

}  // namespace quill
