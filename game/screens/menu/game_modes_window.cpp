#include "game/screens/menu/game_modes_window.h"

#include "engine/object/fields.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/map/princess_tower_popup.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(GameModesWindow);

void GameModesWindow::Describe(Type<GameModesWindow>& type) {
  using Window = GameModesWindow;
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&Window::playBtn, &Window::playImage, &Window::unlockParent,
                          &Window::princessTowerExclamationMark, &Window::unlockText>();
}

bool GameModesWindow::IsTowerNew() {
  return PrincessTowerPopup::IsTowerOpen() && !PlayerProgress::PrincessTowerVisited;
}

void GameModesWindow::OnStart() {
  playBtn->clicked.Add(this, &GameModesWindow::OpenTowerPopup);
  if (PlayerProgress::Instance()) SetupMysteryTower();
}

void GameModesWindow::SetupMysteryTower() {
  const bool isOpen = PrincessTowerPopup::IsTowerOpen();
  playImage->SetActive(isOpen);
  unlockParent->SetActive(!isOpen);
  princessTowerExclamationMark->SetActive(IsTowerNew());
  Localizations::GetTranslation("UNLKMODE", "Win <color=yellow>level {0}</color> to play", unlockText.Get(),
                                true, false, std::to_string(OpensAfter::Tower()));
}

void GameModesWindow::OpenTowerPopup() {
  ClosePopup();
  PrincessTowerPopup::Instance()->OpenBeforeVisit();
}

}  // namespace quill
